#pragma once

namespace engine {

// The world's gravity: the acceleration of a body with a gravity scale of 1, in units per second².
// It is negative because bodies fall downwards.
constexpr float gravity = -9.81f;

}  // namespace engine
