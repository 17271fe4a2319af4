#pragma once

namespace game {

// The version that players see, and that they mention when they report a problem.
inline constexpr const char* version = "1.0";

}  // namespace game
