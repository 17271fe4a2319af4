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

// Whether a monster close by has chosen this one: it is in the middle of a fight.
bool IsHunted(const Character& character);

// Remembers who hurt its owner and how much, and slowly forgets it. Without an enemy it follows its
// master, if it has one.
class ThreatSeeker : public TargetSeekerBase {
 public:
  bool HasTarget() const override { return TargetEnemy() != nullptr; }
  Character* TargetEnemy() const override;
  float DistanceToTarget() const override;
  void SetMasterTarget(Character* target) override { masterTarget = target; }
  // As if it had struck the owner, without hurting it.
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
  // Each frame. True when some of it has just been forgotten.
  bool Forget();
  // The worst that can be reached; of equals, the one that came first.
  Character* WorstAttacker() const;

  engine::Ref<Character> targetEnemy;

 private:
  struct Attacker {
    engine::Ref<Character> character;
    float threat;
  };

  engine::Ref<Character> owner;
  engine::Ref<Character> masterTarget;
  std::vector<Attacker> attackersData;  // in the order in which they came
  float aggroTimer = 0;
};

// Aggressive ones look for enemies far and wide, protective ones close by, and peaceful ones only
// strike back.
ENGINE_ENUM(BehaviourType, int, Aggressive, Protective, Peaceful);

// Goes for the worst attacker. When there is none, it looks around for the nearest enemy.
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
