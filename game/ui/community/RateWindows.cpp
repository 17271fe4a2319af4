/*
 * Runs two separate dialogs about rating the game. RateWindow only passes the answer on to its
 * RateCaller, while RateGame keeps its own state in the settings: a mark that the player has
 * rated, and a chance that shrinks with each postponement.
 */
#include "game/ui/community/RateWindows.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/ui/community/Links.h"
#include "game/ui/community/RateCaller.h"

namespace game {

ENGINE_CLASS(RateWindow);
ENGINE_CLASS(RateGame);

namespace {

constexpr const char* ratedKey = "Rated";
constexpr const char* chanceKey = "RateChance";
constexpr float firstChance = 0.2f;
constexpr float leastChance = 0.05f;
constexpr int goodRating = 4;

}  // namespace

void RateWindow::Describe(engine::Description<RateWindow>& d) {
  d.Base<Window>().Method("OnOkay", &RateWindow::OnOkay).Method("OnRefuse", &RateWindow::OnRefuse);
}

// The caller is kept until OnClosed clears it, so it has to be set again for each opening.
void RateWindow::Open(RateCaller& caller) {
  Window::Open();
  rateCaller = &caller;
}

// Calls Window::Close directly, because this class's own Close would record a refusal as well. The
// caller is told first, since OnClosed clears the pointer.
void RateWindow::OnOkay() {
  if (rateCaller) rateCaller->RequestAccepted();
  Window::Close();
}

void RateWindow::OnRefuse() {
  if (rateCaller) rateCaller->RequestRefused();
  // The plain Close would call OnRefuse again without end.
  Window::Close();
}

void RateGame::Describe(engine::Description<RateGame>& d) {
  d.Base<Window>()
      .Needed("links", &RateGame::links)
      .Needed("starPage", &RateGame::starPage)
      .Needed("goodRatingPage", &RateGame::goodRatingPage)
      .Needed("badRatingPage", &RateGame::badRatingPage)
      .Needed("stars", &RateGame::stars)
      .Needed("submitButton", &RateGame::submitButton)
      .Needed("emptyStar", &RateGame::emptyStar)
      .Needed("fullStar", &RateGame::fullStar)
      .Method("SetStars", &RateGame::SetStars)
      .Method("SubmitStars", &RateGame::SubmitStars)
      .Method("RateInStore", &RateGame::RateInStore)
      .Method("MaybeLater", &RateGame::MaybeLater);
}

bool RateGame::TryOpen() {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  if (!links->Has(Link::Store) || settings.GetInt(ratedKey) != 0) return false;
  // Zero means that no chance has been saved yet.
  if (settings.GetFloat(chanceKey) == 0) settings.SetFloat(chanceKey, firstChance);
  // With a chance of 0.2, the window opens in about one of five attempts.
  if (settings.GetFloat(chanceKey) <= engine::SharedRandom().Range(0.0f, 1.0f)) return false;
  Open();
  starPage->SetActive(true);
  goodRatingPage->SetActive(false);
  badRatingPage->SetActive(false);
  // Clears the stars of an earlier opening and disables the submit button, without a sound.
  SetStars(0);
  return true;
}

void RateGame::SetStars(int count) {
  givenStars = count;
  for (int i = 0; i < static_cast<int>(stars.size()); ++i) {
    stars[static_cast<std::size_t>(i)]->SetSprite(i < count ? fullStar : emptyStar);
  }
  submitButton->SetInteractable(count > 0);
  if (count > 0) AudioManager::PlaySound("Button");
}

void RateGame::SubmitStars() {
  const bool isGood = givenStars >= goodRating;
  // A low rating settles the matter at once. With four stars or more, the mark is set only in
  // RateInStore, so a player who postpones can be asked again.
  if (!isGood) SaveSystem::Settings().SetInt(ratedKey, 1);
  starPage->SetActive(false);
  (isGood ? goodRatingPage : badRatingPage)->SetActive(true);
  AudioManager::PlaySound("Button");
}

void RateGame::RateInStore() {
  SaveSystem::Settings().SetInt(ratedKey, 1);
  links->Open(Link::Store);
  Window::Close();
}

void RateGame::MaybeLater() {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  // The chance falls from 0.2 to 0.1 and 0.05 and then stays there. It must not reach zero, which
  // TryOpen would take for a missing value and set back to 0.2.
  const float half = settings.GetFloat(chanceKey) / 2;
  settings.SetFloat(chanceKey, std::clamp(half, leastChance, firstChance));
  Window::Close();
}

}  // namespace game
