#pragma once

#include "engine/content/Enum.h"

namespace game {

// What starts a spawner. Straight: its zone comes into view. Ambush: its zone leaves the view.
// Manual: only a call of Trigger. A RealmEnemySpawner treats Ambush like Manual.
ENGINE_ENUM(SpawnTrigger, int, Straight, Ambush, Manual);
// Whether monsters appear at once or through portals.
ENGINE_ENUM(SpawnDelay, int, None, Portals);

}  // namespace game
