// What things that fly have in common.
#pragma once

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Body;
class Collider;
class SceneObject;
}  // namespace engine

namespace game {

class Character;

// In degrees; 0 to the right, and on against the clock.
float AngleOf(engine::Vector2 direction);
// Whether what has just touched a one-way platform is on its way up through it.
bool PassesPlatform(const engine::Collider& platform, const engine::Body& flying);
// Turns a body until it flies towards the point. The speed is that for what lies at its side.
void SteerTowards(engine::Body& body, engine::Vector2 target, float rotateSpeed);
bool IsGround(const engine::SceneObject& object);

// Back to whoever threw it, wherever that is by now: faster and faster, for so many seconds, up to
// the full speed. Ends when it is caught, or nobody is left to catch it.
engine::Routine FlyHome(engine::Ref<engine::Body> body, engine::Ref<Character> owner,
                        float fullSpeed, float seconds);

}  // namespace game
