#pragma once

#include <string>

#include "engine/object/Ref.h"
#include "game/core/Instances.h"
#include "game/foundation/Singleton.h"

namespace game {

class ScreenFade;

// Base class of components that are notified before their scene is unloaded, so that they can save
// what isn't saved yet.
class IOnBeforeSceneUnloaded {
 public:
  virtual ~IOnBeforeSceneUnloaded() = default;
  virtual void OnBeforeSceneUnloaded() = 0;
};

// A panel that covers the screen while something is loading, and shows the progress.
class ILoadingPanel {
 public:
  virtual ~ILoadingPanel() = default;
  virtual void Open() = 0;
  virtual void ShowProgress(float share) = 0;
  virtual void Close() = 0;
};

// Changes from one scene to the next: lets the old scene save, and shows a panel while the new one
// is loading. The old scene is paused in that time. When the new scene is there, all pauses end.
class SceneLoader : public Singleton<SceneLoader> {
 public:
  void LoadMenu() { Load(menuReference); }
  void LoadGame() { Load(gameReference); }
  // Does nothing while another scene is already loading.
  void Load(const TemplateReference& scene);

  // Notifies all IOnBeforeSceneUnloaded in the scene. Load does this by itself. Call it only when a
  // scene ends in another way, such as at the end of the program.
  static void TellBeforeSceneUnloaded();

  // Plays the click sound of buttons.
  static void PlaySound();

  // The black panel that covers the screen while the hero moves to another location.
  game::ScreenFade& ScreenFade() const { return *screenFade; }

  static void Describe(engine::Description<SceneLoader>& description);

 protected:
  void Awake() override;

 private:
  engine::Task<> Change(std::string sceneKey);

  TemplateReference menuReference;
  TemplateReference gameReference;
  engine::Ref<ILoadingPanel> loadingPanel;
  engine::Ref<game::ScreenFade> screenFade;
  engine::AssetHandle current;
  bool loading = false;
};

}  // namespace game
