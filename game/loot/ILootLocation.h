#pragma once

#include <vector>

#include "game/characters/ILocation.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

class DropTable;

// What the loot module needs to know about a location. Implemented by Location in game/world.
class ILootLocation : public ILocation {
 public:
  // Null while the hero is between two locations.
  static ILootLocation* Current() { return dynamic_cast<ILootLocation*>(ILocation::Current()); }

  // The loot of this location for the class of the current hero.
  virtual game::DropTable& DropTable() = 0;
  virtual const std::vector<LocationFeature>& Features() const = 0;
};

}  // namespace game
