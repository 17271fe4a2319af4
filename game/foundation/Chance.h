#pragma once

#include "engine/device/Random.h"

namespace game {

// Whether something with this chance in per cent happens now. 100 always does.
inline bool Chance(float percent) { return percent >= engine::SharedRandom().Range(0.0f, 100.0f); }

}  // namespace game
