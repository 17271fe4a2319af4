#pragma once

#include <set>

namespace game {

class LocationAsset;

// Knows where the player has something to do. Lies on the player.
class IHasObjectives {
 public:
  virtual ~IHasObjectives() = default;
  virtual std::set<const LocationAsset*> GetLocationBasesObjectives() const = 0;
};

}  // namespace game
