#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
struct HitResult;

// Chooses whom a monster or pet goes for. Movement and skills ask it.
class TargetSeekerBase : public engine::Component {
 public:
  virtual bool HasTarget() const = 0;
  // Null when there is none.
  virtual Character* TargetEnemy() const = 0;
  // How near to the target is near enough.
  virtual float DistanceToTarget() const = 0;
  virtual void SetTargetIfNone(Character& target) = 0;
  virtual void SetMasterTarget(Character* target) = 0;

  static void Describe(engine::Description<TargetSeekerBase>&) {}
};

// Aggressive ones look for enemies far and wide, protective ones close by, and peaceful ones only
// strike back.
ENGINE_ENUM(BehaviourType, int, Aggressive, Protective, Peaceful);

// Remembers who hurt its owner and how much, slowly forgets it, and goes for the worst. When nobody
// has, it looks around for the nearest enemy; and without any it follows its master, if it has one.
class EnemyTargetSeeker : public TargetSeekerBase {
 public:
  bool HasTarget() const override { return TargetEnemy() != nullptr; }
  Character* TargetEnemy() const override;
  float DistanceToTarget() const override;
  void SetTargetIfNone(Character& target) override { SetTargetIfAggressive(target); }
  void SetMasterTarget(Character* target) override { masterTarget = target; }
  void SetTargetIfAggressive(Character& target);
  // As if it had struck the owner, without hurting it.
  void SetTarget(Character& target);

  static void Describe(engine::Description<EnemyTargetSeeker>& d);

 protected:
  void Wake() override;
  void Update() override;
  void OnDestroy() override;

 private:
  struct Attacker {
    engine::Ref<Character> character;
    float threat;
  };

  void OnDamageTaken(const HitResult& hit);
  void OnGone(Character& attacker) { Unregister(attacker); }
  void OnReachabilityChanged(Character& attacker, bool reachable);
  void Register(Character& attacker);
  void Unregister(Character& attacker);
  void ReplaceTarget();
  void TryFindTarget();

  static constexpr float decreaseAggroEvery = 2;
  static constexpr float checkTargetEvery = 1;

  engine::Ref<Character> owner;
  BehaviourType behaviourType = BehaviourType::Aggressive;
  engine::Ref<Character> targetEnemy;
  engine::Ref<Character> masterTarget;
  std::vector<Attacker> attackersData;  // in the order in which they came
  float aggroTimer = 0;
  float targetFindTimer = checkTargetEvery;
};

}  // namespace game
