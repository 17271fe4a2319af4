#pragma once

#include "engine/content/Enum.h"

namespace game {

// When the player sees the place, when it has turned away from it, or when somebody says so.
ENGINE_ENUM(SpawnTrigger, int, Straight, Ambush, Manual);
// At once, or through a portal.
ENGINE_ENUM(SpawnDelay, int, None, Portals);

}  // namespace game
