#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class ItemAsset;

// The settings of ScatterLoot: where the loot comes out, how much money there is, and how fast
// everything flies.
struct Scatter {
  int lvl = 1;
  engine::Vector2 from;
  float currencyDropPower = 1;
  float flyPower = 100;
  float after = 0;  // seconds until the first coin or item comes out
  // Seconds from one item to the next.
  float every = 0.1f;
};

// Throws loot out of a chest: first the money, then one item after the other, upwards in a fan. All
// of this loot is registered (see GroundLoot) before the first piece is out. So nothing is lost if
// the game ends in the meantime.
engine::Routine ScatterLoot(std::vector<engine::Ref<ItemAsset>> items, Scatter how);

}  // namespace game
