#pragma once

#include "engine/content/Enum.h"

namespace game {

// The party that a character fights for. Two characters are enemies exactly when their sides
// differ.
ENGINE_ENUM(Side, int, None, Wild, Ruvira, Orion = 4);

}  // namespace game
