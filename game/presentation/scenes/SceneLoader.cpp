#include "game/presentation/scenes/SceneLoader.h"

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/Log.h"
#include "engine/time/World.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/GameTime.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/fades/ScreenFade.h"

namespace game {

ENGINE_CLASS(SceneLoader);

void SceneLoader::Describe(engine::Description<SceneLoader>& description) {
  description.Field("menuReference", &SceneLoader::menuReference)
      .Field("gameReference", &SceneLoader::gameReference)
      .Field("loadingPanel", &SceneLoader::loadingPanel)
      .Needed("screenFade", &SceneLoader::screenFade);
}

void SceneLoader::Awake() {
  if (loadingPanel) loadingPanel->Close();
  Singleton::Awake();
}

void SceneLoader::Load(const TemplateReference& scene) {
  if (loading) return;
  // Let the scene save before anything else changes: if one of its objects throws an exception, the
  // player stays in this scene and loses nothing.
  TellBeforeSceneUnloaded();
  loading = true;
  GameTime::Pause(this);  // the hero mustn't die behind the loading panel
  Change(scene.key);
  PlaySound();
}

void SceneLoader::TellBeforeSceneUnloaded() {
  for (auto* each : engine::World::Current().scene.FindAll<IOnBeforeSceneUnloaded>()) {
    each->OnBeforeSceneUnloaded();
  }
}

void SceneLoader::PlaySound() {
  if (auto* audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->ButtonSound);
}

engine::Task<> SceneLoader::Change(std::string sceneKey) {
  if (loadingPanel) loadingPanel->Open();
  // Wait until a frame has been drawn, so that the loading panel is visible before the slow work
  // begins.
  co_await World().NextPoll();
  co_await World().NextPoll();
  engine::AssetHandle next = World().Get<engine::Assets>().Load(sceneKey);
  while (!next.IsReady()) {
    if (loadingPanel) loadingPanel->ShowProgress(next.Progress());
    co_await World().NextPoll();
  }
  // Stay in this scene if the saves are gone (see KeyValueStore::IsGone). The next scene would find
  // no saved heroes, and the player would believe that they are lost. `loading` remains true, so
  // that all further loads are refused.
  if (SaveSystem::Settings().IsGone()) {
    // Uncover the message that tells the player about the problem.
    if (loadingPanel) loadingPanel->Close();
    co_return;
  }
  if (auto* scene = dynamic_cast<engine::Template*>(next.Get())) {
    World().scene.Clear();
    World().Get<engine::KeyValueStore>().SyncToDisk();
    current = next;
    GameTime::UnpauseAll();
    scene->Create();
    World().Get<engine::Assets>().CompressUnused();
  } else {
    engine::LogError("the scene \"" + sceneKey + "\" can't be loaded");
    GameTime::Unpause(this);
  }
  loading = false;
  if (loadingPanel) loadingPanel->Close();
}

}  // namespace game
