#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Camera.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/skills/bases/SkillLimiter.h"

namespace game {
namespace {

// Whoever jumps or falls would strike elsewhere than where the wind-up began.
bool JumpsOrFalls(const Character& character) {
  constexpr float hanging = 5;  // units a second: on an edge
  const auto* walk = dynamic_cast<const GroundWalk*>(character.Walk());
  if (!walk || walk->InWater()) return false;
  // Just after the jump the ground still lies close below.
  if (walk->Grounded()) return walk->GetVelocityY() > Walk::JumpForce / 2;
  return std::abs(walk->GetVelocityY()) > hanging;
}

// Lets a monster wind up only where the player can see what comes: on its feet, in the picture.
class InSight : public engine::Component, public ISkillLimiter {
 public:
  bool Limit(const Skill&, const Character& owner) const override {
    const engine::Camera* camera = engine::Camera::Main();
    return JumpsOrFalls(owner) || (camera && !camera->View().Contains(owner.Object().Position()));
  }

  static void Describe(engine::Description<InSight>&) {}
};
ENGINE_CLASS(InSight);

}  // namespace
}  // namespace game
