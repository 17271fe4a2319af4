#pragma once

#include <string>

#include "game/foundation/NumberReferences.h"

namespace game {

// The level of the one who plays; 1 while nobody does.
class PlayerLevel : public IntReference {
 public:
  int GetInt() const override;

  static void Describe(engine::Description<PlayerLevel>&) {}
};

// A line of a description, red for a player who isn't there yet.
std::string DescribeRequiredLevel(int lvl);

}  // namespace game
