// Say whether a monster's or pet's skill makes sense at the moment.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/HitData.h"
#include "game/foundation/collections/Lists.h"

namespace engine {
class SceneObject;
}

namespace game {

class Skill;

class EfficiencyChecker : public engine::Component {
 public:
  game::Skill& Skill() const { return *skill; }
  virtual bool EfficientToUse() = 0;

  static void Describe(engine::Description<EfficiencyChecker>& d);

 protected:
  Character& Owner() const;
  // Whether a monster or pet has somebody to go for.
  bool OwnerHasTarget() const;
  bool CanAttack(const IDamageable& target) const;

 private:
  engine::Ref<game::Skill> skill;
};

// Keeps a list of those who are in the trigger of its object.
template <class T>
class NearbyList {
 public:
  void Add(T& found) { list.push_back(&found); }
  // Once for each collider with which it was in.
  void Remove(T& found) { RemoveFirst(list, engine::Ref<T>(&found)); }
  // A copy, for those who change it by what they do.
  std::vector<engine::Ref<T>> Get() const { return list; }

 private:
  std::vector<engine::Ref<T>> list;
};

// An enemy is in the trigger, and nothing closed lies between.
class MeleeEfficiencyChecker : public EfficiencyChecker {
 public:
  bool EfficientToUse() override;
  // Writes everybody who is in reach into the log.
  void Debug();

  static void Describe(engine::Description<MeleeEfficiencyChecker>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  NearbyList<engine::Collider> targets;
};

// The owner is badly hurt, or a friend in the trigger is.
class OnLowHealthEfficiencyChecker : public EfficiencyChecker {
 public:
  bool EfficientToUse() override;

  static void Describe(engine::Description<OnLowHealthEfficiencyChecker>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  float healthPer = 40;
  NearbyList<Character> targets;
};

// An enemy is in the trigger, and nothing solid stands between. Looks twice a second.
class RangeEfficiencyChecker : public EfficiencyChecker {
 public:
  bool EfficientToUse() override { return bool(accessibleTarget); }

  static void Describe(engine::Description<RangeEfficiencyChecker>& d);

 protected:
  void OnEnable() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  engine::Routine KeepLooking();
  void FindAccessibleTarget();
  // The enemy that a shot at this one would hit, null when something is in the way.
  IDamageable* FindEnemyTowards(engine::Vector2 position) const;

  engine::Vector2 checkBoxSize{1, 1};
  NearbyList<IDamageable> possibleTargets;
  engine::Ref<IDamageable> accessibleTarget;
  engine::RoutineHandle looking;
};

}  // namespace game
