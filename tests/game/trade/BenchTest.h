// Base class for tests of workbenches. It has a hero and the real user interface of the game.
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/Workbench.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/ui/GameUI.h"
#include "game/ui/character/CharCanvasManager.h"
#include "tests/game/RealHero.h"

namespace game {

class BenchTest : public RealHeroTest {
 protected:
  BenchTest() {
    hud = &assets.Get<engine::Template>("interface/hud")->Create();
    hud->Get<GameUI>()->Initialize(*player);
    Run(0.1);
    Own().SetCurrency(CurrencyType::Gold, 0);
    Own().SetCurrency(CurrencyType::Crystals, 0);
  }

  // Opens a workbench. The functions below use the workbench that was opened last.
  template <class T>
  T& OpenBench(const std::string& name) {
    auto& opened = CharCanvasManager::Instance()->OpenPanel<T>(name);
    bench = &opened;
    view = bench->Object().Get<WorkbenchView>();
    return opened;
  }
  // Tries to put the item into a slot of the workbench. Returns whether the slot has accepted it.
  bool Put(const std::shared_ptr<Item>& item, std::size_t place = 0) {
    view->itemHolders[place]->TrySetItem(item);
    return view->itemHolders[place]->Item() == item;
  }
  // Drags an item from the bag onto `place`, as a player does with a finger.
  void Drop(const std::shared_ptr<Item>& item, engine::IDrop& place) {
    Run(0.1);
    for (auto* each : app.world.scene.FindAll<ItemUI>()) {
      if (each->Item() != item) continue;
      engine::PointerEvent event;
      event.dragged = &each->Object();
      return place.OnDrop(event);
    }
    ADD_FAILURE() << item->Name() << " isn't shown in the bag";
  }
  bool CanWork() const {
    return view->workButton->Interactable() && view->workButton->Object().IsActive();
  }
  std::string Text(const std::string& path) {
    std::string text;
    for (auto* label : bench->Object().Find(path)->GetAllInChildren<engine::Label>(false)) {
      text += label->Text() + " ";
    }
    return text;
  }
  // Returns the popup in which the workbench asks the player to confirm, or null if none is open.
  PopupWindow* Question() {
    for (auto* popup : app.world.scene.FindAll<PopupWindow>()) {
      if (popup->IsOpen()) return popup;
    }
    return nullptr;
  }
  Wallet& Own() { return Bag().Wallet(); }
  int Gold() { return Own().Gold(); }
  int Crystals() { return Own().Crystals(); }

  engine::SceneObject* hud = nullptr;
  Workbench* bench = nullptr;
  WorkbenchView* view = nullptr;
};

}  // namespace game
