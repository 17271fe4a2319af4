/*
 * Runs the start-up as a chain of coroutines, from waiting for readable saves to replacing the
 * current scene with the menu. Awake starts Run, which awaits Initialize and shows its errors to
 * the player. Assets and then templates are initialized one after another in the order of their
 * lists. An exception from one of them is reported and the next one follows, whereas an exception
 * in the other steps ends the start-up.
 */
#include "game/core/GameLoader.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Window.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/object/Log.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"

namespace game {

ENGINE_CLASS(GameLoader);

namespace {

// Calls the object's Initialize if the object implements IAsyncInitializable or
// IInitializableAtStart. With IAsyncInitializable, also waits until its task is done.
template <class Object>
engine::Task<> InitializeObject(engine::Ref<Object> object) {
  // An object that implements both interfaces is only initialized through the asynchronous one.
  // The parameter is a copy, which the coroutine keeps while it waits.
  if (auto* slow = dynamic_cast<IAsyncInitializable*>(object.Get())) {
    co_await slow->Initialize();
  } else if (auto* quick = dynamic_cast<IInitializableAtStart*>(object.Get())) {
    quick->Initialize();
  }
}

void Report(const std::string& what, const std::exception& error) {
  engine::LogError(what + ": " + error.what());
  GlobalEvents::CallLog(what + ": " + error.what());
}

}  // namespace

void GameLoader::Describe(engine::Description<GameLoader>& description) {
  description.Field("waitWindow", &GameLoader::waitWindow)
      .Field("savesWindow", &GameLoader::savesWindow)
      .Field("text", &GameLoader::text)
      .Field("settings", &GameLoader::settings)
      .Field("localization", &GameLoader::localization)
      .Field("textSettings", &GameLoader::textSettings)
      .Field("loggerReference", &GameLoader::loggerReference)
      .Field("assets", &GameLoader::assets)
      .Field("templates", &GameLoader::templates)
      .Field("menuReference", &GameLoader::menuReference);
}

void GameLoader::Awake() {
  if (waitWindow) waitWindow->SetActive(true);
  // Awake doesn't wait for this task, so Run has to handle the errors itself.
  Run();
}

engine::Task<> GameLoader::Run() {
  // Fetched before waiting, because Initialize can destroy this object and still fail afterwards,
  // in Create. The handler must then manage without members.
  engine::World& world = World();
  try {
    co_await Initialize();
  } catch (const std::exception& error) {
    engine::LogError(std::string("the start-up failed: ") + error.what());
    // Tell the player about the error. Otherwise the window would just stay black.
    if (auto* window = world.Find<engine::Window>()) window->Fail(error.what());
  }
}

engine::Task<> GameLoader::Initialize() {
  if (loggerReference) co_await loggerReference.GetInstance();
  // Comes before the settings and all later steps, so none of them runs while the saves can't be
  // read.
  if (SaveSystem::ProblemOfReading() != engine::StorageProblem::None) co_await WaitForSaves();
  if (settings) settings->Initialize();
  // If WaitForSaves ran, this is the second call, so the localization must allow being initialized
  // again.
  if (localization) co_await localization->Initialize();
  engine::TextSettings::SetCurrent(textSettings);
  if (text) text->SetText(Localize("LoadingFiles") + "..");

  // An index stays usable if the list grows while the coroutine is suspended, which an iterator
  // might not.
  for (std::size_t i = 0; i < assets.size(); ++i) co_await InitializeAsset(assets[i]);
  for (std::size_t i = 0; i < templates.size(); ++i) co_await InitializeTemplate(templates[i]);

  engine::World& world = World();
  // A scene named in otherScene takes precedence over the menu.
  engine::AssetHandle menu =
      world.Get<engine::Assets>().Load(otherScene.empty() ? menuReference.key : otherScene);
  while (!menu.IsReady()) co_await world.NextPoll();
  auto* scene = dynamic_cast<engine::Template*>(menu.Get());
  // Checked while the current scene still exists, so a failed load doesn't leave the world empty.
  if (!scene) throw std::runtime_error("there is no menu");
  // Clear destroys this object together with its scene, so use no member after that call.
  co_await world.NextPoll();
  // The world, the scene and its handle are local variables of the coroutine, so they don't
  // disappear with this object.
  world.scene.Clear();
  scene->Create();
  engine::LogInfo("the start-up is done");
}

// Waits until the save files can be read. If the game went on without them, it would treat the
// player as a new one and overwrite the saves.
engine::Task<> GameLoader::WaitForSaves() {
  // The window with the message appears before Initialize gets to these two steps, so its texts
  // need them now.
  if (localization) co_await localization->Initialize();
  engine::TextSettings::SetCurrent(textSettings);
  engine::World& world = World();
  if (savesWindow) savesWindow->SetActive(true);
  while (SaveSystem::ProblemOfReading() != engine::StorageProblem::None) {
    co_await world.NextPoll();
  }
  if (savesWindow) savesWindow->SetActive(false);
}

engine::Task<> GameLoader::InitializeAsset(engine::Ref<engine::Asset> asset) {
  try {
    if (asset) co_await InitializeObject(asset);
  } catch (const std::exception& error) {
    // The asset can't be null here, because nothing is called for a null asset.
    Report(asset->key, error);
  }
}

engine::Task<> GameLoader::InitializeTemplate(TemplateReference reference) {
  try {
    engine::SceneObject* object = co_await reference.GetInstance();
    // Collects references before the first wait, because an Initialize may change the object's
    // children while the loop is still running.
    std::vector<engine::Ref<engine::Component>> components;
    for (auto* each : object->GetAllInChildren<engine::Component>()) components.push_back(each);
    for (std::size_t i = 0; i < components.size(); ++i) co_await InitializeObject(components[i]);
  } catch (const std::exception& error) {
    Report(reference.key, error);
  }
}

}  // namespace game
