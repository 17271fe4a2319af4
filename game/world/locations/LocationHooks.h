// Interfaces for components that need to know something about their location. When the hero enters,
// the location finds all components with these interfaces, also on inactive objects, and calls
// them. IInitializable<Location&>, ITerminatable and INeedLocationFeatures work in the same way.
#pragma once

#include <vector>

#include "game/characters/stats/LocationFeature.h"
#include "game/foundation/Contracts.h"

namespace game {

class Location;

// Receives a level from the level range of the location. Components with the same LvlGroup share
// the range: the first one in the template gets the lowest level, and the later ones get higher
// levels.
class INeedLocationLevel {
 public:
  virtual ~INeedLocationLevel() = default;
  virtual int LvlGroup() const = 0;
  virtual void SetLvl(int lvl) = 0;
};

class INeedAverageLocationLevel {
 public:
  virtual ~INeedAverageLocationLevel() = default;
  virtual void SetAverageLvl(int lvl) = 0;
};

}  // namespace game
