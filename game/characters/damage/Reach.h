// Nobody strikes through what is closed.
#pragma once

namespace engine {
class Collider;
}

namespace game {

class Character;

// Whether a blow gets there: no wall, gate or thicket lies between the two. It holds for heroes and
// monsters, for who thinks about a blow and for the blow itself. A corner hides nobody whose head,
// middle or feet one sees, and through boards one strikes up and down alike.
bool CanReach(const Character& attacker, const engine::Collider& target);

}  // namespace game
