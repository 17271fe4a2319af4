/*
 * Shows the current hero in the menu and starts the game with it. UpdateUI reads the hero from
 * CharacterDatabase each time, so the panel keeps no copy that could become outdated. It runs on
 * waking, on CharacterChangedEvent and when the texts are translated again. An empty name means
 * that there is no hero, and then the play button is disabled.
 */
#include "game/ui/menu/MainPanel.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Window.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Version.h"
#include "game/foundation/Texts.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/ui/community/Links.h"
#include "game/ui/saves/GameServices.h"

namespace game {

ENGINE_CLASS(MainPanel);

std::string GetLabel(ProductionState state) {
  return state == ProductionState::Release ? "" : std::string(engine::NameOf(state));
}

void ClassModel::Describe(engine::Description<ClassModel>& d) {
  d.Field("class", &ClassModel::Class).Field("model", &ClassModel::Model);
}

void MainPanel::Describe(engine::Description<MainPanel>& d) {
  d.Needed("playButton", &MainPanel::playButton)
      .Field("storeButton", &MainPanel::storeButton)
      .Needed("links", &MainPanel::links)
      .Field("productionState", &MainPanel::productionState)
      .Needed("versionLabel", &MainPanel::versionLabel)
      .Needed("charNameBlock", &MainPanel::charNameBlock)
      .Needed("charNameLabel", &MainPanel::charNameLabel)
      .Field("noHeroBlock", &MainPanel::noHeroBlock)
      .Needed("charLvlBlock", &MainPanel::charLvlBlock)
      .Needed("charLvlLabel", &MainPanel::charLvlLabel)
      .Field("classModels", &MainPanel::classModels)
      .Method("Open", &MainPanel::Open)
      .Method("Play", &MainPanel::Play)
      .Method("Quit", &MainPanel::Quit)
      .Method("RateInStore", &MainPanel::RateInStore)
      .Method("OpenLeaderBoard", &MainPanel::OpenLeaderBoard);
}

void MainPanel::Awake() {
  if (storeButton) storeButton->SetActive(links->Has(Link::Store));
  UpdateVersionText();
  UpdateUI();
  // The event only tells of later changes, so the direct call of UpdateUI above is needed for the
  // hero that is already selected.
  CharacterDatabase::CharacterChangedEvent.Add(this, &MainPanel::UpdateUI);
}

void MainPanel::Open() { Object().SetActive(true); }

void MainPanel::Play() {
  if (auto* loader = SceneLoader::Instance()) loader->LoadGame();
  // The button stays disabled until UpdateUI runs again while there is a hero.
  playButton->SetInteractable(false);
}

void MainPanel::Quit() { World().Get<engine::Window>().Close(); }

void MainPanel::RateInStore() { links->Open(Link::Store); }

void MainPanel::OpenLeaderBoard() { GameServices::Instance()->OpenLeaderBoard(); }

void MainPanel::UpdateVersionText() {
  std::string label = GetLabel(productionState);
  // Adds the space only after a label, which gives "Beta v" or just "v" in front of the version
  // number.
  if (!label.empty()) label += ' ';
  versionLabel->SetText(label + "v" + version);
}

void MainPanel::UpdateUI() {
  std::string name = CharacterDatabase::CurrentCharName();
  playButton->SetInteractable(!name.empty());
  charNameBlock->SetActive(!name.empty());
  charNameLabel->SetText(name);
  if (noHeroBlock) noHeroBlock->SetActive(name.empty());

  // Level 0 stands for no hero here and hides the level block below.
  int level = name.empty() ? 0 : CharacterDatabase::CurrentCharLvl();
  charLvlBlock->SetActive(level > 0);
  // The prefix game:: is needed, because the member Localize takes no key and hides the free
  // function.
  charLvlLabel->SetText(Format("{0} {1}", game::Localize("Lvl"), level));

  std::string characterClass = CharacterDatabase::CurrentCharClass();
  // Shows the model of the hero's class and hides the others. If no entry has this class, all
  // models are hidden.
  for (const ClassModel& each : classModels) each.Model->SetActive(each.Class == characterClass);
}

}  // namespace game
