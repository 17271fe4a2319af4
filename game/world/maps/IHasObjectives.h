#pragma once

#include <set>

namespace game {

class LocationAsset;

// Says in which locations the player's quests have something to do. The map looks for this
// component on the player's object.
class IHasObjectives {
 public:
  virtual ~IHasObjectives() = default;
  virtual std::set<const LocationAsset*> GetLocationBasesObjectives() const = 0;
};

}  // namespace game
