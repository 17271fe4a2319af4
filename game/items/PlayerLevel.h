#pragma once

#include <string>
#include <vector>

#include "engine/object/Geometry.h"
#include "game/foundation/NumberReferences.h"

namespace game {

// The level of the current hero; 1 when there is none.
class PlayerLevel : public IntReference {
 public:
  int GetInt() const override;

  static void Describe(engine::Description<PlayerLevel>&) {}
};

// An amount that grows with the level of the current hero, such as a fee or a reward. Interpolates
// between the points of a curve. Then rounds to two digits, because round sums are easier to read:
// 1280 becomes 1300.
class AmountByLevel : public IntReference {
 public:
  int GetInt() const override;

  static void Describe(engine::Description<AmountByLevel>& d);

 private:
  std::vector<engine::Vector2> curve;
};

// Returns a line for an item's description. The level is red when the current hero hasn't reached
// it.
std::string DescribeRequiredLevel(int lvl);

}  // namespace game
