#pragma once

#include <vector>

#include "game/characters/ILocation.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

class DropTable;

// A place as far as loot needs to know it.
class ILootLocation : public ILocation {
 public:
  // Null between two places, and where nothing is found.
  static ILootLocation* Current() { return dynamic_cast<ILootLocation*>(ILocation::Current()); }

  // For the class of the one who plays.
  virtual game::DropTable& DropTable() = 0;
  virtual const std::vector<LocationFeature>& Features() const = 0;
};

}  // namespace game
