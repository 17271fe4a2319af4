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

// How finished the game is.
ENGINE_ENUM(ProductionState, int, Alpha, Beta, Release);
std::string GetLabel(ProductionState state);  // empty for a release

// What shows a class of heroes, by the name that the character list keeps.
struct ClassModel {
  std::string Class;
  engine::Ref<engine::SceneObject> Model;

  static void Describe(engine::Description<ClassModel>& d);
};

// The first thing that a player sees: the chosen hero, and the way into the game.
class MainPanel : public engine::Component, public ILocalizable {
 public:
  void Open();
  // The button stays off while the game loads.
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
  // Hidden while the game lies in no store.
  engine::Ref<engine::SceneObject> storeButton;
  engine::Ref<Links> links;
  ProductionState productionState = ProductionState::Release;
  engine::Ref<engine::Label> versionLabel;
  engine::Ref<engine::SceneObject> charNameBlock;
  engine::Ref<engine::Label> charNameLabel;
  engine::Ref<engine::SceneObject> noHeroBlock;  // why one can't play yet
  engine::Ref<engine::SceneObject> charLvlBlock;
  engine::Ref<engine::Label> charLvlLabel;
  std::vector<ClassModel> classModels;
};

}  // namespace game
