#pragma once

#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/core/Localization.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class Links;

// How finished this version of the game is.
ENGINE_ENUM(ProductionState, int, Alpha, Beta, Release);
std::string GetLabel(ProductionState state);  // empty for a release

// The object that shows the hero of a certain class. The member `Class` is the name under which
// CharacterDatabase saves the class.
struct ClassModel {
  std::string Class;
  engine::Ref<engine::SceneObject> Model;

  static void Describe(engine::Description<ClassModel>& d);
};

// The main panel of the menu. It shows the selected hero, and leads into the game.
class MainPanel : public engine::Component, public ILocalizable {
 public:
  void Open();
  // Loads the game. Also disables the play button, so that a second press does nothing.
  void Play();
  void Quit();
  // Opens the game's page in the store.
  void RateInStore();
  void OpenLeaderBoard();
  void UpdateUI();
  void Localize() override { UpdateUI(); }
  void UpdateVersionText();

  static void Describe(engine::Description<MainPanel>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::Button> playButton;
  // Hidden while the game isn't in any store.
  engine::Ref<engine::SceneObject> storeButton;
  engine::Ref<Links> links;
  ProductionState productionState = ProductionState::Release;
  engine::Ref<engine::Label> versionLabel;
  engine::Ref<engine::SceneObject> charNameBlock;
  engine::Ref<engine::Label> charNameLabel;
  engine::Ref<engine::SceneObject> noHeroBlock;  // says that the player has to make a hero first
  engine::Ref<engine::SceneObject> charLvlBlock;
  engine::Ref<engine::Label> charLvlLabel;
  std::vector<ClassModel> classModels;
};

}  // namespace game
