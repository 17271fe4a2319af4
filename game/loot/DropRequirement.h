#pragma once

#include "engine/content/Asset.h"

namespace game {

class Character;

// Under which circumstances a kill brings something. Those that ask about the place stand with the
// places.
class DropRequirement : public engine::Asset {
 public:
  // The killer may be unknown.
  virtual bool IsFulfilled(const Character& enemy, const Character* killer) const = 0;

  static void Describe(engine::Description<DropRequirement>&) {}
};

}  // namespace game
