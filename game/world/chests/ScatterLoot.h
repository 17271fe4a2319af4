#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class ItemAsset;

// How ScatterLoot throws things out.
struct Scatter {
  int lvl = 1;
  engine::Vector2 from;
  float currencyDropPower = 1;
  float flyPower = 100;
  float after = 0;  // seconds before anything comes out
  // Seconds from one item to the next.
  float every = 0.1f;
};

// Throws out money first, then one item after the other, upwards in a fan. All of it counts as loot
// on the ground from the beginning, so nothing is lost when the game ends before everything is out.
engine::Routine ScatterLoot(std::vector<engine::Ref<ItemAsset>> items, Scatter how);

}  // namespace game
