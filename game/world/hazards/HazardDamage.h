#pragma once

namespace game {

class Location;

// Returns the damage of a trap in a location. It grows from the base damage with the level of the
// location, and with the strength that the difficulty gives to monsters.
float HazardDamage(float damage, const Location& location);

}  // namespace game
