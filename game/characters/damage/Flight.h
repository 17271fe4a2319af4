// Functions for everything that flies: projectiles, thrown weapons and the like.
#pragma once

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/characters/Side.h"

namespace engine {
class Body;
class Collider;
class SceneObject;
}  // namespace engine

namespace game {

class Character;
class IDamageable;

// Returns the angle in degrees, counterclockwise; 0 is to the right.
float AngleOf(engine::Vector2 direction);
// Whether a body that has just touched a one-way platform is on its way up through it.
bool PassesPlatform(const engine::Collider& platform, const engine::Body& flying);
// Turns the body of a projectile towards the target. If the target is at a right angle to the
// direction of flight, the body turns by rotateSpeed degrees per second. The smaller the angle, the
// slower the body turns.
void SteerTowards(engine::Body& body, engine::Vector2 target, float rotateSpeed);

// What a projectile has hit: an enemy, the ground, or both, such as a barricade that can be
// destroyed. Converts to false if the projectile has touched only something that it flies through:
// a friend, a trigger, or a one-way platform from below.
struct Touch {
  IDamageable* enemy = nullptr;
  bool isGround = false;
  explicit operator bool() const { return enemy || isGround; }
};
Touch TouchOf(const engine::Collider& other, const engine::Body& projectile, Side ownSide);

// Moves a thrown weapon back to its owner, even if the owner moves meanwhile. The weapon speeds up
// and reaches fullSpeed after `seconds`. Ends when the weapon arrives, or when the weapon or the
// owner is destroyed.
engine::Routine FlyHome(engine::Ref<engine::Body> body, engine::Ref<Character> owner,
                        float fullSpeed, float seconds);

}  // namespace game
