#pragma once

#include "engine/content/Enum.h"

namespace game {

// The classes of heroes. The asset CharacterClass has the data of each.
ENGINE_ENUM(Class, int, None = -1, Mage, Warrior, Archer, Vagrant, Rogue);

}  // namespace game
