#pragma once

#include "engine/content/Enum.h"

namespace game {

// Whom somebody fights for. Two parties are enemies exactly when their sides differ.
ENGINE_ENUM(Side, int, None, Wild, Ruvira, Orion = 4);

}  // namespace game
