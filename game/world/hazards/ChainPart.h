#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/damage/HitData.h"

namespace engine {
class Body;
class DistanceJoint;
class HingeJoint;
}  // namespace engine

namespace game {

// A link of a hanging chain. Whatever passes through pushes it along; after some blows it breaks,
// and falls.
class ChainPart : public engine::Component, public IDamageable {
 public:
  // One blow, however hard.
  void TakeDamage(float damage, bool critical);

  game::Side Side() const override { return game::Side::None; }
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return Health > 0; }
  engine::Event<Character*>& DeathEvent() override { return broken; }
  engine::Vector2 Position() const override;

  static void Describe(engine::Description<ChainPart>& d);

 protected:
  void Wake() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  void Break();

  engine::Event<Character*> broken;  // with nobody

  float Health = 5;  // blows
  engine::Ref<engine::Collider> Collider;
  engine::Ref<engine::Body> Rigidbody;
  std::vector<engine::Ref<engine::HingeJoint>> HingeJointsToDestroy;
  engine::Ref<engine::DistanceJoint> DistanceJointToDestroy;
};

}  // namespace game
