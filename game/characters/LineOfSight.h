// Tests whether something lies between two positions. What counts as an obstacle depends on what is
// to pass: walls, gates and thickets stop everything, one-way platforms stop only some things.
#pragma once

#include "engine/object/Geometry.h"
#include "game/characters/Side.h"

namespace engine {
class Collider;
}

namespace game {

class Character;
class IDamageable;

// Whether a character can fly, leap or teleport in a straight line to a position. The way may lead
// up through one-way platforms, but not down through them.
bool CanGo(engine::Vector2 from, engine::Vector2 to);
// Does the same as CanGo above, but ignores obstacles that are farther than `reach` from `centre`.
bool CanGo(engine::Vector2 from, engine::Vector2 to, engine::Vector2 centre, float reach);

// Whether the target is open to the attacker's melee attacks: no wall or gate protects it. The
// distance doesn't matter. Monsters ask this before they attack, and every melee attack asks again
// when it hits.
//
// One free line between head, middle or feet of both is enough. So a target that looks out from
// behind a corner can be hit. One-way platforms never protect from melee attacks.
bool CanReach(const Character& attacker, const engine::Collider& target);

// Whether something that is thrown in an arc can hit the target. Unlike CanReach, this is also true
// if the target stands on higher or lower ground, and only the edge of the higher ground is in the
// way. An arc can't pass over a wall.
bool CanLob(const Character& thrower, const engine::Collider& target);

// Whether a projectile of this thickness can fly in a straight line. It can fly up through one-way
// platforms, but not down through them.
bool CanShoot(engine::Vector2 from, engine::Vector2 to, float thickness);
// Returns the first enemy that a monster's projectile of this size would hit, or null if something
// is in the way. Here one-way platforms block in both directions. Otherwise a monster could shoot
// from below at a hero on a platform, who couldn't shoot back.
IDamageable* FindFoeInLine(engine::Vector2 from, engine::Vector2 size, engine::Vector2 way,
                           Side ofShooter);
// Whether a horizontal shot to this side (1 is right, -1 is left) would hit a step or a wall after
// a short distance, before it hits an enemy. One-way platforms don't count.
bool IsEdgeAhead(engine::Vector2 from, engine::Vector2 size, float side, Side ofShooter);

}  // namespace game
