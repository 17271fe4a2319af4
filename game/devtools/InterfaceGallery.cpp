#include "game/devtools/InterfaceGallery.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Delays.h"
#include "game/foundation/GameTime.h"
#include "game/presentation/interface/choices/TabsPanel.h"
#include "game/presentation/interface/windows/ButtonsBlock.h"
#include "game/presentation/interface/windows/GenericWindows.h"
#include "game/presentation/interface/windows/InputWindow.h"
#include "game/presentation/interface/windows/PopupWindow.h"
#include "game/presentation/interface/windows/UIAnimator.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "game/presentation/interface/windows/WaitWindow.h"

namespace game {

ENGINE_CLASS(InterfaceGallery);

void InterfaceGallery::Describe(engine::Description<InterfaceGallery>& d) {
  d.Field("tabs", &InterfaceGallery::tabs)
      .Field("buttons", &InterfaceGallery::buttons)
      .Field("nameWindow", &InterfaceGallery::nameWindow)
      .Method("Ask", &InterfaceGallery::Ask)
      .Method("Tell", &InterfaceGallery::Tell)
      .Method("WaitAWhile", &InterfaceGallery::WaitAWhile)
      .Method("SetPaused", &InterfaceGallery::SetPaused);
}

void InterfaceGallery::Start() {
  tabs->SetTranslation({{"Gear", [] {}}, {"Potions", [] {}}, {"Runes", [] {}}, {"Quest", [] {}}});
  tabs->TrySelectFirstTab();
  buttons->AddButton("Equip", [] {});
  buttons->AddButton("Sell", [this] { Ask(); });
  buttons->AddButton(
      "Forge", [] {}, false);
  nameWindow->ApplyEvent.Add(this, &InterfaceGallery::Greet);
}

void InterfaceGallery::Ask() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      "Sell potions?", "You get 42 gold for seven healing potions. They can't be bought back.",
      "Sell for 42", [this] { Tell(); });
}

void InterfaceGallery::Tell() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("Hint"), "A shield blocks only what comes from the front.", Localize("Okay"));
}

void InterfaceGallery::WaitAWhile() {
  UserInterface::GetWindow<WaitWindow>()->Open();
  WaitForUnscaled(*this, 1, [] { UserInterface::GetWindow<WaitWindow>()->Close(); });
}

void InterfaceGallery::SetPaused(bool paused) {
  if (paused) {
    GameTime::Pause(this);
  } else {
    GameTime::Unpause(this);
  }
}

void InterfaceGallery::Greet(const std::string& name) {
  nameWindow->Object().Get<UIAnimator>()->CloseWindow();
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("Hint"), "Welcome, " + name + "!", Localize("Okay"));
}

}  // namespace game
