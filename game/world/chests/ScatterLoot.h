#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class ItemAsset;

// The settings of ScatterLoot.
struct Scatter {
  int lvl = 1;
  engine::Vector2 from;
  float currencyDropPower = 1;
  float flyPower = 100;
  float after = 0;  // seconds until the first coin or item comes out
  // Seconds from one item to the next.
  float every = 0.1f;
};

// Throws out money first, then one item after the other, upwards in a fan. From the beginning, all
// of it is registered as loot on the ground (see GroundLoot). So nothing is lost if the game ends
// before the last item is out.
engine::Routine ScatterLoot(std::vector<engine::Ref<ItemAsset>> items, Scatter how);

}  // namespace game
