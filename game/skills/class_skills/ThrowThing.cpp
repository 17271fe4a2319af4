#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {
namespace {

// Throws an object in an arc to where the target stands. What happens there is up to the object.
// This is an AttackSkill although it hits nobody itself, so that the monster shows a warning before
// it throws.
class ThrowThing : public AttackSkill {
 public:
  static void Describe(engine::Description<ThrowThing>& d) {
    d.Base<AttackSkill>()
        .Field("targetSeeker", &ThrowThing::targetSeeker)
        .Needed("thing", &ThrowThing::thing)
        .Field("flightTime", &ThrowThing::flightTime);
  }

 protected:
  void OnAction() override {
    constexpr float gravity = 9.81f;  // world units per second squared, at a gravity scale of 1
    const Character* target = targetSeeker ? targetSeeker->TargetEnemy() : nullptr;
    if (!target) return;
    const engine::Vector2 from = Object().Position();
    const engine::Vector2 way = target->Object().Position() - from;
    // The object gets the thrower's parent. So it stays when the thrower dies, and is removed with
    // the location.
    engine::Body& thrown = thing.CreateAt(from, Owner().Object().Parent());
    const float fall = gravity * thrown.GravityScale() * flightTime / 2;
    thrown.SetVelocity({way.x / flightTime, way.y / flightTime + fall});
  }

 private:
  engine::Ref<TargetSeekerBase> targetSeeker;
  engine::TemplateOf<engine::Body> thing;
  float flightTime = 0.7f;  // seconds
};
ENGINE_CLASS(ThrowThing);

}  // namespace
}  // namespace game
