/*
 * Chooses the folders that the game reads from and starts it in a world that is already set up.
 * Options takes both folders from beside the program or both from the development tree, as
 * IsInstalled decides. Start needs the Assets and Physics systems to have been added before.
 */
#include "game/Program.h"

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/scenes/SceneLoader.h"

namespace game {

namespace fs = std::filesystem;

bool Program::IsInstalled(const fs::path& program) {
  fs::path beside = fs::weakly_canonical(program).parent_path();
  // Both folders must exist; with just one of them, the program counts as a development build.
  return fs::is_directory(beside / "content") && fs::is_directory(beside / "art");
}

engine::App::Options Program::Options(const fs::path& program) {
  engine::App::Options options;
  options.title = "Quillmor";
  fs::path beside = fs::weakly_canonical(program).parent_path();
  bool installed = IsInstalled(program);
  options.content = {installed ? beside / "content" : fs::path(QUILLMOR_SOURCE) / "content"};
  options.art = installed ? beside / "art" : fs::path(QUILLMOR_SOURCE) / "build" / "art";
  options.content.push_back(options.art / "content");
  return options;
}

void Program::Start(engine::App& app) {
  SaveSystem::SetFolder(app.folders.data);
  app.Quitting.Add(&SceneLoader::TellBeforeSceneUnloaded);
  auto& assets = app.world.Get<engine::Assets>();
  auto layers = assets.Get<engine::PhysicsLayers>("physics/layers");
  auto loader = assets.Get<engine::Template>("scenes/loader");
  // Check both assets before either is used, so that a failure leaves the physics layers unset and
  // creates no loader.
  if (!layers || !loader) throw std::runtime_error("its content is missing or damaged");
  app.world.Get<engine::Physics>().SetLayers(*layers);
  loader->Create();
}

}  // namespace game
