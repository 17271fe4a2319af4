#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
struct HitResult;

// Chooses the target of a monster or companion. The AI for movement and skills uses that target.
class TargetSeekerBase : public engine::Component {
 public:
  virtual bool HasTarget() const = 0;
  // Null if there is no target. For a companion without an enemy, this is the master, whom it
  // follows.
  virtual Character* TargetEnemy() const = 0;
  // At this distance from the target, the owner stops approaching it.
  virtual float DistanceToTarget() const = 0;
  virtual void SetTargetIfNone(Character& target) = 0;
  virtual void SetMasterTarget(Character* target) = 0;

  static void Describe(engine::Description<TargetSeekerBase>&) {}
};

// Remembers how much damage each attacker has done to the owner (its threat). Threats decrease with
// time. A companion that has no enemy follows its master, which then counts as the target.
class ThreatSeeker : public TargetSeekerBase {
 public:
  bool HasTarget() const override { return TargetEnemy() != nullptr; }
  Character* TargetEnemy() const override;
  float DistanceToTarget() const override;
  void SetMasterTarget(Character* target) override { masterTarget = target; }
  // Treats the character as if it had attacked the owner, but causes no damage.
  void AddTarget(Character& target);
  void ForgetEnemies();
  Character& Owner() const { return *owner; }

  static void Describe(engine::Description<ThreatSeeker>& d);

 protected:
  void Awake() override;
  void OnDestroy() override;

  virtual void OnDamageTaken(const HitResult& hit) = 0;
  virtual void OnGone(Character& attacker) { Unregister(attacker); }
  virtual void OnReachabilityChanged(Character& attacker, bool reachable) = 0;

  void Register(Character& attacker);
  void Unregister(Character& attacker);
  void AddThreat(Character& attacker, float threat);
  // Call this each frame. Every few seconds, lowers all threats and returns true.
  bool Forget();
  // The attacker with the highest threat, among those that can be reached. If several are equal,
  // the one that attacked first.
  Character* WorstAttacker() const;

  engine::Ref<Character> targetEnemy;

 private:
  struct Attacker {
    engine::Ref<Character> character;
    float threat;
  };

  engine::Ref<Character> owner;
  engine::Ref<Character> masterTarget;
  std::vector<Attacker> attackersData;  // in the order of their first attacks
  float aggroTimer = 0;
};

// Aggressive monsters look for enemies in a large area, protective ones only close by. Peaceful
// ones only defend themselves.
ENGINE_ENUM(BehaviourType, int, Aggressive, Protective, Peaceful);

// Chooses the attacker with the highest threat as the target. If nobody has attacked, looks for the
// nearest enemy.
class EnemyTargetSeeker : public ThreatSeeker {
 public:
  void SetTargetIfNone(Character& target) override { SetTargetIfAggressive(target); }
  void SetTargetIfAggressive(Character& target);
  void SetTarget(Character& target) { AddTarget(target); }

  static void Describe(engine::Description<EnemyTargetSeeker>& d);

 protected:
  void Update() override;
  void OnDamageTaken(const HitResult& hit) override;
  void OnReachabilityChanged(Character& attacker, bool reachable) override;

 private:
  void TryFindTarget();

  static constexpr float checkTargetEvery = 1;

  BehaviourType behaviourType = BehaviourType::Aggressive;
  float targetFindTimer = checkTargetEvery;
};

}  // namespace game
