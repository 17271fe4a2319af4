#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class ItemAsset;

struct Scatter {
  int lvl = 1;
  engine::Vector2 from;
  float currencyDropPower = 1;
  float flyPower = 100;
  float after = 0;  // in seconds
  float every = 0.1f;
};

// Money first, then one thing after the other, in a fan upwards. All of it counts as lying there
// from the beginning: a game that ends meanwhile loses nothing.
engine::Routine ScatterLoot(std::vector<engine::Ref<ItemAsset>> items, Scatter how);

}  // namespace game
