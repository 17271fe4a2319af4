#pragma once

#include <vector>

#include "game/characters/IPlace.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

class DropTable;

// A place as far as loot needs to know it.
class ILootPlace : public IPlace {
 public:
  // Null between two places, and where nothing is found.
  static ILootPlace* Current() { return dynamic_cast<ILootPlace*>(IPlace::Current()); }

  // For the class of the one who plays.
  virtual game::DropTable& DropTable() = 0;
  virtual const std::vector<LocationFeature>& Features() const = 0;
};

}  // namespace game
