/*
 * Plays a cutscene story whenever the engine's local substitute for ads is asked to show one.
 * Awake hands that substitute a function that calls Play, and OnDestroy clears it, because the
 * function holds a bare this. Play starts the Tell routine and returns at once with a task, which
 * Tell finishes after the last picture.
 */
#include "game/ui/cutscenes/RewardedAdFallback.h"

#include "engine/content/Describe.h"
#include "engine/device/services/Services.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/ui/cutscenes/CutscenePlayer.h"

namespace game {

ENGINE_CLASS(RewardedAdFallback);

namespace {

// Returns the object that the engine uses in place of real ads. Null on devices that have real ads.
engine::LocalAdvertising* LocalAds() {
  auto* services = engine::World::Current().Find<engine::Services>();
  return services ? dynamic_cast<engine::LocalAdvertising*>(services->advertising.get()) : nullptr;
}

}  // namespace

void RewardedAdFallback::Describe(engine::Description<RewardedAdFallback>& d) {
  d.Needed("player", &RewardedAdFallback::player)
      .Needed("stories", &RewardedAdFallback::stories)
      .Field("secondsForPicture", &RewardedAdFallback::secondsForPicture);
}

void RewardedAdFallback::Awake() {
  if (auto* ads = LocalAds()) ads->play = [this] { return Play(); };
}

void RewardedAdFallback::OnDestroy() {
  if (auto* ads = LocalAds()) ads->play = {};
}

engine::Task<bool> RewardedAdFallback::Play() {
  engine::Task<bool>::Source watched;
  StartRoutine(Tell(stories[next].Get(), watched));
  // Takes the stories in turn: with three, next runs 0, 1, 2, 0. The list must not be empty, since
  // both the index above and this remainder need an element.
  next = (next + 1) % stories.size();
  return watched.GetTask();
}

engine::Routine RewardedAdFallback::Tell(const CutsceneAsset* story,
                                         engine::Task<bool>::Source watched) {
  player->Play(*story);
  for (std::size_t i = 0; i < story->Contents().size(); ++i) {
    // With 4 entries and the default 5 seconds, the story lasts 20 seconds.
    co_yield engine::RealSeconds{secondsForPicture};
    player->GoOn();
  }
  watched.Finish(true);
}

}  // namespace game
