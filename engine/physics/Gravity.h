#pragma once

namespace engine {

// What bodies gain upwards, in units a second, each second; times a body's scale.
constexpr float gravity = -9.81f;

}  // namespace engine
