#pragma once

#include <set>

#include "engine/device/Input.h"

namespace engine {
class Physics;
class Scene;
}  // namespace engine

namespace drive {

// Somebody who fights without much thought: goes for the nearest monster, jumps over pits and up
// steps, and strikes as soon as it is within reach.
class Fighter {
 public:
  // The keys that it holds at this moment; none when there is nobody left to fight.
  static std::set<engine::Key> Keys(engine::Scene& scene, const engine::Physics& physics);
};

}  // namespace drive
