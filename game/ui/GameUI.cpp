/*
 * Connects the hero with the widgets of the game scene, and turns button presses and the hero's
 * death into windows. Initialize has to run first: it stores the hero, hands it to the bars,
 * controls and views, and subscribes to the health events. From then on, a death shows an overlay
 * and, after a wait, leads to one of two windows. Menu and Town only ask a question through Ask;
 * the scene or location changes in the callback, once the player has agreed.
 */
#include "game/ui/GameUI.h"

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/foundation/Delays.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/layout/WorldCanvas.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/NameCreation.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/Window.h"
#include "game/ui/bars/CharacterBars.h"
#include "game/ui/community/RateWindows.h"
#include "game/ui/controls/PlayerControls.h"
#include "game/ui/messages/Interactions.h"
#include "game/ui/saves/GameServices.h"
#include "game/ui/windows/DeathWindows.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(GameUI);

namespace {

// How long after the hero's death the next window opens, so that the player can see what happened.
constexpr float windowAfterDeath = 2;  // seconds

// Takes translation keys, not finished texts. onYes runs after Menu or Town has returned, so it
// must not refer to their local variables; their lambdas capture only this.
void Ask(const char* heading, const char* description, const char* button,
         PopupWindow::Callback onYes) {
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize(heading), Localize(description),
                                                          Localize(button), std::move(onYes));
}

}  // namespace

void Panels::Describe(engine::Description<Panels>& d) {
  d.Field("worldCanvas", &Panels::worldCanvas)
      .Field("nameWindow", &Panels::nameWindow)
      .Field("UpperBarsTemplate", &Panels::UpperBarsTemplate)
      .Field("UpperBarsBossTemplate", &Panels::UpperBarsBossTemplate)
      .Field("UpperBarsFriendlyTemplate", &Panels::UpperBarsFriendlyTemplate);
}

void GameUI::Describe(engine::Description<GameUI>& d) {
  d.Needed("pausePanel", &GameUI::pausePanel)
      .Needed("playerBars", &GameUI::playerBars)
      .Needed("interactorUI", &GameUI::interactorUI)
      .Needed("playerControls", &GameUI::playerControls)
      .Field("panels", &GameUI::panels)
      .Needed("deadOverlay", &GameUI::deadOverlay)
      .Needed("reviveScript", &GameUI::reviveScript)
      .Needed("gameOverScript", &GameUI::gameOverScript)
      .Needed("changesWindow", &GameUI::changesWindow)
      .Field("initializeEvent", &GameUI::initializeEvent)
      .Method("Initialize", &GameUI::Initialize)
      .Method("Open", &GameUI::Open)
      .Method("Close", &GameUI::Close)
      .Method("Menu", &GameUI::Menu)
      .Method("Town", &GameUI::Town)
      .Field("townButton", &GameUI::townButton)
      .Method("OpenLeaderBoard", &GameUI::OpenLeaderBoard)
      .Field("rateGame", &GameUI::rateGame)
      .Method("ShowChange", &GameUI::ShowChange);
}

void GameUI::Initialize(Player& newPlayer) {
  // Comes first, so that the widgets and views initialized below can already use Instance() and
  // Panels().
  BecomeInstance();
  player = &newPlayer;
  playerBars->Initialize(newPlayer);
  interactorUI->Initialize(newPlayer);
  playerControls->Initialize(newPlayer);
  newPlayer.Stats().health.DeathEvent.Add(this, &GameUI::OnDeath);
  newPlayer.Stats().health.RessurectEvent.Add(this, &GameUI::OnResurrect);
  for (IPlayerView* view : Object().GetAllInChildren<IPlayerView>(true))
    view->Initialize(newPlayer);
  // Comes last, so that listeners find the bars, controls and views already connected with the
  // hero.
  initializeEvent(newPlayer);
}

void GameUI::Open() {
  const auto* locations = LocationManager::Instance();
  // Set at each opening, because the hero may have entered or left the town since the last one.
  if (townButton) townButton->SetInteractable(!locations || !locations->IsInTown());
  pausePanel->Open();
}

void GameUI::Close() { pausePanel->Close(); }

void GameUI::Menu() {
  const char* description = LocationManager::Instance()->IsHereOnlyOnce()
                                ? "ExitingMapDescription"
                                : "ExitingGameDescription";
  Ask("ExitConfirmation", description, "Exit", [this] {
    pausePanel->Close();
    SceneLoader::Instance()->LoadMenu();
  });
}

void GameUI::OpenLeaderBoard() { GameServices::Instance()->OpenLeaderBoard(); }

void GameUI::Town() {
  // The exchange sets triedRating at the first call, whatever comes of it. If TryOpen returns
  // true, this call ends, and the next one asks about the town. If it returns false, or there is
  // no rateGame, the same call goes on to the question.
  if (!std::exchange(triedRating, true) && rateGame && rateGame->TryOpen()) return;
  const char* description = LocationManager::Instance()->IsHereOnlyOnce()
                                ? "TeleportingFromMapDescription"
                                : "TeleportingToTownDescription";
  Ask("TeleportingConfirmation", description, "Teleport", [this] {
    pausePanel->Close();
    LocationManager::Instance()->LoadLastRespawnLocation();
  });
}

void GameUI::ShowChange(const std::string& changeTranslationKey) {
  if (Contains(cachedChangeKeys, changeTranslationKey)) return;
  // Keys are kept instead of texts, so the whole list is translated anew for each opening.
  cachedChangeKeys.push_back(changeTranslationKey);
  std::string description;
  for (const std::string& key : cachedChangeKeys) description += Localize(key) + "\n\n";
  changesWindow->Open(Localize("Changes"), description);
}

void GameUI::OnDeath() {
  deadOverlay->SetActive(true);
  WaitFor(*this, windowAfterDeath, [this] { AfterDeath(); });
}

// Doesn't cancel the wait begun by OnDeath. If the hero dies at second 10 and is resurrected at
// second 11, AfterDeath still runs at second 12, finds Dead() false and opens nothing.
void GameUI::OnResurrect() { deadOverlay->SetActive(false); }

void GameUI::AfterDeath() {
  // The hero may have been resurrected meanwhile.
  if (!player || !player->Dead()) return;
  if (player->CanResurrect()) {
    reviveScript->OpenRevive();
  } else {
    gameOverScript->Open();
  }
}

}  // namespace game
