/*
 * Leads from the choice of a class to the running game through a chain of callbacks. The panel
 * gives each tile a callback that opens the description of its class. Choosing the class there
 * opens the window for the name, and the entered name creates the hero and starts the game. The
 * steps hand on a reference to one CharacterConfig, so it must outlive the windows that are open.
 */
#include "game/ui/menu/CharCreationPanel.h"

#include <utility>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/CharacterDatabase.h"
#include "game/items/CharacterConfig.h"
#include "game/items/StartingKit.h"
#include "game/presentation/widgets/windows/NameCreation.h"
#include "game/ui/menu/HeroPicture.h"
#include "game/ui/menu/MainPanel.h"

namespace game {

ENGINE_CLASS(CharCreationWindow);
ENGINE_CLASS(CharDescriptionWindow);
ENGINE_CLASS(CharCreationPanel);

void CharCreationWindow::Describe(engine::Description<CharCreationWindow>& d) {
  d.Needed("iconImage", &CharCreationWindow::iconImage)
      .Needed("classText", &CharCreationWindow::classText)
      .Field("picture", &CharCreationWindow::picture)
      .Method("Click", &CharCreationWindow::Click);
}

void CharCreationWindow::Initialize(const CharacterConfig& config, std::function<void()> callback) {
  // Must be set before the call of Localize below, which does nothing without it. It is kept so
  // that the class name can be translated again when the language changes.
  characterConfig = &config;
  onClick = std::move(callback);
  iconImage->SetSprite(config.Icon());
  if (picture) picture->Show(config);
  Localize();
}

void CharCreationWindow::Localize() {
  // The prefix game:: is needed because the member Localize hides the free function of that name.
  if (characterConfig) classText->SetText(game::Localize(characterConfig->CharacterClass().Enum()));
}

void CharCreationWindow::Click() {
  // The callback is empty for the tile inside CharDescriptionWindow, and calling an empty
  // std::function would throw.
  if (onClick) onClick();
}

void CharDescriptionWindow::Describe(engine::Description<CharDescriptionWindow>& d) {
  d.Base<Window>()
      .Needed("charCreationWindow", &CharDescriptionWindow::charCreationWindow)
      .Needed("charDescriptionText", &CharDescriptionWindow::charDescriptionText)
      .Method("Choose", &CharDescriptionWindow::Choose);
}

void CharDescriptionWindow::Open(const CharacterConfig& config, std::function<void()> callback) {
  charCreationWindow->Initialize(config, {});
  charDescriptionText->SetText(Localize(config.DescriptionKey()));
  onChoose = std::move(callback);
  // Has to name the base class, since the Open with two parameters hides the one of Window.
  Window::Open();
}

void CharDescriptionWindow::Choose() {
  if (onChoose) onChoose();
}

void CharCreationPanel::Pair::Describe(engine::Description<Pair>& d) {
  d.Field("tile", &Pair::tile).Field("config", &Pair::config);
}

void CharCreationPanel::Describe(engine::Description<CharCreationPanel>& d) {
  d.Base<Window>()
      .Needed("menuUI", &CharCreationPanel::menuUI)
      .Needed("characterDescriptionWindow", &CharCreationPanel::characterDescriptionWindow)
      .Needed("nameCreation", &CharCreationPanel::nameCreation)
      .Field("pairs", &CharCreationPanel::pairs);
}

void CharCreationPanel::OnOpened() {
  for (const Pair& pair : pairs) {
    const CharacterConfig& config = *pair.config;
    // The capture refers to the CharacterConfig itself, not to the variable of the loop, so it is
    // still valid when the player taps the tile later.
    pair.tile->Initialize(config, [this, &config] { ShowDescription(config); });
  }
}

void CharCreationPanel::ShowDescription(const CharacterConfig& config) {
  characterDescriptionWindow->Open(config, [this, &config] { AskForName(config); });
}

void CharCreationPanel::AskForName(const CharacterConfig& config) {
  nameCreation->Open([this, &config](const std::string& name) { CreateChar(config, name); }, "");
}

void CharCreationPanel::CreateChar(const CharacterConfig& config, const std::string& name) {
  // Select the new hero first, so that it is the current one when Play loads the game.
  CharacterDatabase::SelectChar(CreateCharacter(config, name));
  menuUI->Play();
}

}  // namespace game
