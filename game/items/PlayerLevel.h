#pragma once

#include <string>
#include <vector>

#include "engine/object/Geometry.h"
#include "game/foundation/NumberReferences.h"

namespace game {

// The level of the one who plays; 1 while nobody does.
class PlayerLevel : public IntReference {
 public:
  int GetInt() const override;

  static void Describe(engine::Description<PlayerLevel>&) {}
};

// What somebody asks or pays, growing with that level: straight lines between the points. Only the
// first two digits count, since people think in round sums.
class AmountByLevel : public IntReference {
 public:
  int GetInt() const override;

  static void Describe(engine::Description<AmountByLevel>& d);

 private:
  std::vector<engine::Vector2> curve;
};

// A line of a description, red for a player who isn't there yet.
std::string DescribeRequiredLevel(int lvl);

}  // namespace game
