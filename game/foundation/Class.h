#pragma once

#include "engine/content/Enum.h"

namespace game {

// The class of a hero.
ENGINE_ENUM(Class, int, None = -1, Mage, Warrior, Archer, Vagrant, Rogue);

}  // namespace game
