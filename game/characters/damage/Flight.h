// What things that fly have in common.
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

// In degrees; 0 to the right, and on against the clock.
float AngleOf(engine::Vector2 direction);
// Whether what has just touched a one-way platform is on its way up through it.
bool PassesPlatform(const engine::Collider& platform, const engine::Body& flying);
// Turns a body until it flies towards the point. The speed is that for what lies at its side.
void SteerTowards(engine::Body& body, engine::Vector2 target, float rotateSpeed);
bool IsGround(const engine::SceneObject& object);

// What a projectile has hit: an enemy, the ground, or both, such as a barricade that can be
// destroyed. Converts to false for what it flies through: friends, trigger zones, and one-way
// platforms that it meets from below.
struct Touch {
  IDamageable* enemy = nullptr;
  bool isGround = false;
  explicit operator bool() const { return enemy || isGround; }
};
Touch TouchOf(const engine::Collider& other, const engine::Body& projectile, Side ownSide);

// Back to whoever threw it, wherever that is by now: faster and faster, for so many seconds, up to
// the full speed. Ends when it is caught, or nobody is left to catch it.
engine::Routine FlyHome(engine::Ref<engine::Body> body, engine::Ref<Character> owner,
                        float fullSpeed, float seconds);

}  // namespace game
