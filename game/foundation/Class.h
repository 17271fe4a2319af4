#pragma once

#include "engine/content/Enum.h"

namespace game {

// What a player's character is.
ENGINE_ENUM(Class, int, None = -1, Mage, Warrior, Archer, Vagrant, Rogue);

}  // namespace game
