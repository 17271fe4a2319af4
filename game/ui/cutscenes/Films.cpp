/*
 * Plays the game's own stories as films for the advertising service, where that service is a
 * LocalAdvertising. Each request starts a routine that turns the pages and then finishes the task
 * that the service received.
 */
#include "game/ui/cutscenes/Films.h"

#include "engine/content/Describe.h"
#include "engine/device/services/Services.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/ui/cutscenes/CutscenePlayer.h"

namespace game {

ENGINE_CLASS(Films);

namespace {

// Null where the platform has films.
engine::LocalAdvertising* OwnFilms() {
  auto* services = engine::World::Current().Find<engine::Services>();
  return services ? dynamic_cast<engine::LocalAdvertising*>(services->advertising.get()) : nullptr;
}

}  // namespace

void Films::Describe(engine::Description<Films>& d) {
  d.Needed("player", &Films::player)
      .Needed("stories", &Films::stories)
      .Field("secondsForPicture", &Films::secondsForPicture);
}

void Films::Awake() {
  if (auto* films = OwnFilms()) films->play = [this] { return Play(); };
}

void Films::OnDestroy() {
  // The callback holds this object's pointer, so it must not outlive the object.
  if (auto* films = OwnFilms()) films->play = {};
}

engine::Task<bool> Films::Play() {
  engine::Task<bool>::Source watched;
  StartRoutine(Tell(stories[next].Get(), watched));
  // Takes the stories in turn: with 3 of them, 0, 1, 2, then 0 again. The list must not be empty.
  next = (next + 1) % stories.size();
  return watched.GetTask();
}

engine::Routine Films::Tell(const CutsceneAsset* story, engine::Task<bool>::Source watched) {
  player->Play(*story);
  for (std::size_t i = 0; i < story->Contents().size(); ++i) {
    // Real seconds, because the story pauses the game. With 3 pictures of 5 seconds, the third
    // GoOn closes the story after 15 seconds.
    co_yield engine::RealSeconds{secondsForPicture};
    player->GoOn();
  }
  watched.Finish(true);
}

}  // namespace game
