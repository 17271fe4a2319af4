#pragma once

namespace game {

class Location;

// Returns what a trap with this base damage does in a location. The damage grows with the level of
// the location, and with the strength that the difficulty gives to monsters.
float HazardDamage(float damage, const Location& location);

}  // namespace game
