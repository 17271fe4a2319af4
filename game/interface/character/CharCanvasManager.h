#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Geometry.h"
#include "game/presentation/interface/windows/Window.h"

namespace engine {
class AudioClip;
class RectTransform;
}

namespace game {

class AutoCollectPanel;
class EquipmentUI;
class ItemContainer;
class ItemContainerUI;
class ItemSlot;
class Location;
class Player;

// The screens of the player's own things, and of those who work on them: a few windows side by
// side, mostly the bag and what belongs to it. The game stands still meanwhile, and what was
// changed is saved when they close.
class CharCanvasManager : public Window {
 public:
  struct NamedWindow {
    std::string Name;
    engine::Ref<engine::RectTransform> Object;

    static void Describe(engine::Description<NamedWindow>& d);
  };

  // Null in scenes without one.
  static CharCanvasManager* Instance();
  void Initialize(Player& player);

  void OpenBag();
  // Where there is room for one of them only.
  void SwapInventoryAndEquipment();
  void OpenSharedStorage();
  void OpenPersonalStorage();
  void OpenGemInsert() { OpenBeside("GemInsertionPanel"); }

  static void Describe(engine::Description<CharCanvasManager>& d);

 protected:
  void OnClosed() override;
  void OnDestroy() override;

 private:
  // Null when there is none.
  engine::RectTransform* GetWindow(const std::string& name) const;
  engine::RectTransform& OpenWindow(const std::string& name);
  void BeginGroup();
  // The bag on the right, and the window of somebody's trade.
  void OpenBeside(const std::string& name);
  void OpenStorage(const std::string& name, ItemContainerUI& view,
                   const std::function<ItemContainer&()>& storage);
  void AskHowMany(ItemSlot& from, ItemSlot& to);
  // A journey may have begun in here.
  void OnPlaceLeft(Location&) { Close(); }

  std::vector<NamedWindow> windows;
  engine::Ref<EquipmentUI> equipmentUI;
  engine::Ref<ItemContainerUI> inventoryUI;
  engine::Ref<ItemContainerUI> sharedStorageUI;
  engine::Ref<ItemContainerUI> personalStorageUI;
  engine::Ref<engine::AudioClip> openSound;
  engine::Ref<engine::AudioClip> closeSound;
  engine::Ref<Player> owner;
  // From the middle.
  engine::Vector2 leftPosition{-155, -15};
  engine::Vector2 rightPosition{155, -15};
};

// Lets things in the world open one of these screens.
class CharCanvasCaller : public engine::Component {
 public:
  void OpenSharedStorage();
  void OpenPersonalStorage();
  void OpenGemInsert();

  static void Describe(engine::Description<CharCanvasCaller>& d);
};

}  // namespace game
