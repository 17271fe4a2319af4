// Settings in the key-value store that several modules use.
#pragma once

#include "engine/content/Enum.h"
#include "game/core/CachedPrefsValue.h"

namespace game {

ENGINE_ENUM(Language, int, English, Ukrainian, Russian, Portuguese, Spanish, Korean);

// Because the members are static inline, the program has one object of each, however many source
// files include this header. So a change made in one module is seen by the others.
struct Settings {
  static inline CachedPrefsValue<Language> CurrentLanguage{"LanguageIndex", Language::English};
  static inline CachedPrefsValue<bool> ShowFloatingDamage{"ShowFloatingDamage", true};
  static inline CachedPrefsValue<bool> ScreenShake{"ScreenShake", true};
};

struct Services {
  static inline CachedPrefsValue<bool> CloudAutoSave{"CloudAutoSave", true};
};

}  // namespace game
