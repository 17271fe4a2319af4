#pragma once

#include "engine/content/Asset.h"

namespace game {

class Character;

// A condition under which a killed enemy gives a drop. Conditions that depend on the location are
// in game/world.
class DropRequirement : public engine::Asset {
 public:
  // The killer may be null.
  virtual bool IsFulfilled(const Character& enemy, const Character* killer) const = 0;

  static void Describe(engine::Description<DropRequirement>&) {}
};

}  // namespace game
