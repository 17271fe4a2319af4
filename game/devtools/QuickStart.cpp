/*
 * Jumps straight into play when the component starts. Whether a LocationManager exists decides the
 * path: with one, only location and at are used, and Start ends after asking for that location.
 * Without one, a character is created and selected, and then a scene is loaded.
 */
#include "game/devtools/QuickStart.h"

#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/object/SceneObject.h"
#include "game/core/CharacterDatabase.h"
#include "game/items/CharacterConfig.h"
#include "game/items/StartingKit.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/ui/menu/MenuHandler.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(QuickStart);

void QuickStart::Start() {
  if (auto* manager = LocationManager::Instance()) {
    LocationLoadData loadData;
    loadData.SelectedDifficulty = &manager->GetLocationLastDifficulty(*location);
    loadData.CustomPosition = at;
    return manager->LoadLocationAsync(*location, loadData);
  }
  if (!character) {
    throw std::runtime_error(
        R"(no game is running; begin with "show devtools/start_warrior" and "wait 1.5")");
  }
  // Choose the language of the device. On some devices the menu asks for it, but the menu is
  // skipped here, so the game would stay English.
  if (!LanguageSettings::IsSelected()) {
    // A device language that matches no Language by name gives an empty result, and English is
    // chosen.
    const auto language = engine::ByName<Language>(engine::SystemLanguage());
    LanguageSettings::Choose(language.value_or(Language::English));
  }
  // The new character is created and selected before either load below, so it is already the
  // chosen one when the scene begins to load.
  CharacterDatabase::SelectChar(CreateCharacter(*character, "Ivo"));
  if (scene.key.empty()) return SceneLoader::Instance()->LoadGame();
  SceneLoader::Instance()->Load(scene);
}

void QuickStart::Describe(engine::Description<QuickStart>& d) {
  d.Field("character", &QuickStart::character)
      .Field("scene", &QuickStart::scene)
      .Field("location", &QuickStart::location)
      .Field("at", &QuickStart::at);
}

}  // namespace game
