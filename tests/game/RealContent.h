// For tests that look at the game's own content.
#pragma once

#include "engine/content/Assets.h"
#include "game/core/StartUp.h"

namespace game {

// What the start-up loads, in its order.
inline void LoadRegistries(engine::Assets& assets) {
  for (const char* key : {"core/catalogue", "presentation/files", "characters/files",
                          "effects/files", "items/files"}) {
    dynamic_cast<IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
  }
}

}  // namespace game
