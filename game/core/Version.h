#pragma once

namespace game {

// What players see and tell when something is wrong.
inline constexpr const char* version = "1.0";

}  // namespace game
