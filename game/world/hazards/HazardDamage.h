#pragma once

namespace game {

class Location;

// What a trap does that is this strong at level 10: more with the levels of its place, and as much
// more as the monsters there are stronger.
float HazardDamage(float damage, const Location& location);

}  // namespace game
