// What things in a location implement to be set up by it. The location finds them by itself, also
// where they are inactive. IInitializable<Location&>, ITerminatable and INeedLocationFeatures are
// such hooks, too.
#pragma once

#include <vector>

#include "game/characters/stats/LocationFeature.h"
#include "game/foundation/Contracts.h"

namespace game {

class Location;

// The members of a group share the location's range of levels: from its lowest upwards, in their
// order in the template.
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
