#pragma once

#include <set>

namespace game {

class LocationAsset;

// Tells in which locations the hero has something to do for a quest. The map looks for this
// component on the hero's object.
class IHasObjectives {
 public:
  virtual ~IHasObjectives() = default;
  virtual std::set<const LocationAsset*> GetLocationBasesObjectives() const = 0;
};

}  // namespace game
