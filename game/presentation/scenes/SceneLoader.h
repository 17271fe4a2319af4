#pragma once

#include <string>

#include "engine/object/Ref.h"
#include "game/core/Instances.h"
#include "game/foundation/Singleton.h"

namespace game {

class ScreenFade;

// Told before their scene is left, so that they can save.
class IOnBeforeSceneUnloaded {
 public:
  virtual ~IOnBeforeSceneUnloaded() = default;
  virtual void OnBeforeSceneUnloaded() = 0;
};

// What shows that something loads.
class ILoadingPanel {
 public:
  virtual ~ILoadingPanel() = default;
  virtual void Open() = 0;
  virtual void ShowProgress(float share) = 0;
  virtual void Close() = 0;
};

// Leads from one scene to the next: lets the old one save, and shows a panel while the new one
// loads. Meanwhile the old one stands still. Every pause is lifted when the new one is there.
class SceneLoader : public Singleton<SceneLoader> {
 public:
  void LoadMenu() { Load(menuReference); }
  void LoadGame() { Load(gameReference); }
  // Another one while one is on its way counts for nothing.
  void Load(const TemplateReference& scene);

  // For whoever ends a scene by other means, such as the end of the program.
  static void TellBeforeSceneUnloaded();

  // The click of a button.
  static void PlaySound();

  // Covers the screen while a place is exchanged.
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
