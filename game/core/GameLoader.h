#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/core/Instances.h"

namespace engine {
class Label;
class TextSettings;
}  // namespace engine

namespace game {

class GameSettings;
class Localization;

// Starts the game: initializes the settings, the texts, and the assets and templates that the JSON
// lists, one after the other. Then opens the menu. If one of these assets or templates fails, the
// error is logged and the rest is still initialized.
class GameLoader : public engine::Component {
 public:
  // The key of a scene to open instead of the menu. Empty for the menu.
  static inline std::string otherScene;

  static void Describe(engine::Description<GameLoader>& description);

 protected:
  void Awake() override;

 private:
  engine::Task<> Run();
  engine::Task<> Initialize();
  engine::Task<> WaitForSaves();
  static engine::Task<> InitializeAsset(engine::Ref<engine::Asset> asset);
  static engine::Task<> InitializeTemplate(TemplateReference reference);

  engine::Ref<engine::SceneObject> waitWindow;
  engine::Ref<engine::SceneObject> savesWindow;  // shown while the saves can't be read
  engine::Ref<engine::Label> text;
  engine::Ref<GameSettings> settings;
  engine::Ref<Localization> localization;
  engine::Ref<engine::TextSettings> textSettings;
  TemplateReference loggerReference;  // no logger if empty
  std::vector<engine::Ref<engine::Asset>> assets;
  std::vector<TemplateReference> templates;
  TemplateReference menuReference;
};

}  // namespace game
