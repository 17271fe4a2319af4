// Whether something lies between here and there. That depends on what is to get there: walls, gates
// and thickets stop everything, boards only some.
#pragma once

#include "engine/object/Geometry.h"
#include "game/characters/Side.h"

namespace engine {
class Collider;
}

namespace game {

class Character;
class IDamageable;

// Somebody who flies there, leaps, or appears beside somebody else. Up through boards there is a
// way, down through them there is none.
bool CanGo(engine::Vector2 from, engine::Vector2 to);
// The same, but only what lies within reach of a centre can be in the way.
bool CanGo(engine::Vector2 from, engine::Vector2 to, engine::Vector2 centre, float reach);

// A blow. It holds for heroes and monsters, for who thinks about a blow and for the blow itself. A
// corner hides nobody whose head, middle or feet one sees, and through boards one strikes up and
// down alike.
bool CanReach(const Character& attacker, const engine::Collider& target);

// What is thrown in an arc. It also gets over an edge, down or up to whom one can't strike, but
// over no wall.
bool CanLob(const Character& thrower, const engine::Collider& target);

// A shot as thick as that, which points ahead. Boards let it through from below.
bool CanShoot(engine::Vector2 from, engine::Vector2 to, float thickness);
// The foe whom a monster's shot of this size would hit; null when something is in the way. Boards
// always are: who stands above them couldn't shoot back.
IDamageable* FindFoeInLine(engine::Vector2 from, engine::Vector2 size, engine::Vector2 way,
                           Side ofShooter);
// Whether a level shot to this side, 1 or -1, would end close by at an edge, before any foe. Boards
// have none.
bool IsEdgeAhead(engine::Vector2 from, engine::Vector2 size, float side, Side ofShooter);

}  // namespace game
