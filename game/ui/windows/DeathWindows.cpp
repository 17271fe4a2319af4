#include "game/ui/windows/DeathWindows.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/core/services/RewardedAds.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/Equipment.h"
#include "game/world/locations/LocationManager.h"

namespace game {
namespace {

constexpr float offerSeconds = 5;
// When only this many seconds of the offer are left, the ad button is disabled. Otherwise a late
// tap on it could hit the window that opens next.
constexpr float lastPress = 0.5f;

// Returns the text `wayOn`. If the hero is in a location that can't be entered again, adds the text
// `loss`, which says what the player loses by leaving.
std::string WithLoss(const std::string& wayOn, const std::string& loss) {
  return LocationManager::Instance()->IsHereOnlyOnce() ? wayOn + " " + loss : wayOn;
}

bool WearsBrokenGear(const Player& player) {
  return std::ranges::any_of(Equipment::Of(player).GetItems(), [](const auto& item) {
    auto* durable = dynamic_cast<const IHasDurability*>(item.get());
    return durable && durable->IsBroken();
  });
}

}  // namespace

ENGINE_CLASS(GameOverScript);
ENGINE_CLASS(ReviveScript);

void GameOverScript::Describe(engine::Description<GameOverScript>& d) {
  d.Base<Window>()
      .Needed("descriptionLabel", &GameOverScript::descriptionLabel)
      .Needed("reviveInTownButton", &GameOverScript::reviveInTownButton)
      .Method("ReviveInTown", &GameOverScript::ReviveInTown);
}

void GameOverScript::OnOpened() {
  std::string text = WithLoss(Localize("GetUpInTown"), Localize("LostByFall"));
  // Mention broken gear: a player who doesn't notice it would die again and again.
  if (WearsBrokenGear(*Player::Current())) text += " " + Localize("GearIsBroken");
  descriptionLabel->SetText(text);
  StartRoutine(ShowButton());
}

engine::Routine GameOverScript::ShowButton() {
  reviveInTownButton->SetAlpha(0);
  reviveInTownButton->SetTakesInput(false);
  co_yield engine::RealSeconds{0.5};
  reviveInTownButton->SetTakesInput(true);
  while (reviveInTownButton->Alpha() < 1) {
    reviveInTownButton->SetAlpha(reviveInTownButton->Alpha() + 0.1f);
    co_yield engine::RealSeconds{0.02};
  }
}

void GameOverScript::ReviveInTown() {
  // If the player taps again while the window is closing, the hero is already alive.
  Player* player = Player::Current();
  if (!player || !player->Dead()) return;
  LocationManager::Instance()->LoadLastRespawnLocation();
  player->Stats().health.Resurrect();
  Window::Close();
}

void ReviveScript::Describe(engine::Description<ReviveScript>& d) {
  d.Base<Window>()
      .Needed("gameOverPanel", &ReviveScript::gameOverPanel)
      .Needed("slider", &ReviveScript::slider)
      .Needed("descriptionLabel", &ReviveScript::descriptionLabel)
      .Needed("adButton", &ReviveScript::adButton)
      .Needed("buttonLabel", &ReviveScript::buttonLabel)
      .Method("WatchRewardedVideo", &ReviveScript::WatchRewardedVideo)
      .Method("VideoWasNotWatched", &ReviveScript::VideoWasNotWatched);
}

void ReviveScript::OpenRevive() {
  Open();
  isStopped = false;
  isOver = false;
  timer = offerSeconds;
  UpdateUI();
  StartRoutine(CountDown());
}

void ReviveScript::UpdateUI() {
  auto* ads = RewardedAds::Instance();
  adButton->SetInteractable(ads && ads->AdIsReachable());
  descriptionLabel->SetText(WithLoss(Localize("WatchAdToRevive"), Localize("LostWithoutFilm")));
  buttonLabel->SetText(Localize("WatchAd"));
}

engine::Routine ReviveScript::CountDown() {
  while (!isOver) {
    if (!isStopped) {
      timer -= Time().Delta();
      slider->SetValue(timer);
      if (timer < lastPress) adButton->SetInteractable(false);
      if (timer < 0) VideoWasNotWatched();
    }
    co_yield engine::NextFrame{};
  }
}

void ReviveScript::WatchRewardedVideo() {
  if (isStopped || isOver) return;
  isStopped = true;
  adButton->SetInteractable(false);
  RewardedAds::Instance()->WatchAd(
      engine::Action(this, &ReviveScript::RewardedVideoWatched),
      [self = engine::Ref(this)] {
        if (self) self->isStopped = false;
      },
      "Revive");
}

void ReviveScript::RewardedVideoWatched() {
  Player& player = *Player::Current();
  player.Stats().health.Resurrect();
  if (auto* worn = player.Object().Get<Equipment>()) worn->RepairGearAfterResurrect();
  End();
}

void ReviveScript::VideoWasNotWatched() {
  // While an ad is being shown (isStopped), the player can no longer decline the offer.
  if (isOver || isStopped) return;
  gameOverPanel->Open();
  End();
}

void ReviveScript::End() {
  isOver = true;
  adButton->SetInteractable(false);
  Window::Close();
}

}  // namespace game
