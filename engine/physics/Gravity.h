#pragma once

namespace engine {

// By how much a body's upward speed changes each second, in units per second. Multiplied by the
// body's gravity scale.
constexpr float gravity = -9.81f;

}  // namespace engine
