// Components by which the AI of monsters and companions decides whether it makes sense to use a
// skill now.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/IDamageable.h"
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
  // Whether the owner has a target. For a companion, its master counts as a target, too.
  bool OwnerHasTarget() const;
  bool CanAttack(const IDamageable& target) const;

 private:
  engine::Ref<game::Skill> skill;
};

// A list of the objects inside a trigger.
template <class T>
class NearbyList {
 public:
  void Add(T& found) { list.push_back(&found); }
  // Removes one entry. An object has one entry for each of its colliders.
  void Remove(T& found) { RemoveFirst(list, engine::Ref<T>(&found)); }
  // Returns a copy, because callers may cause changes of the list while they go through it.
  std::vector<engine::Ref<T>> Get() const { return list; }

 private:
  std::vector<engine::Ref<T>> list;
};

// Recommends its skill while an enemy is in the trigger and no wall protects that enemy.
class MeleeEfficiencyChecker : public EfficiencyChecker {
 public:
  bool EfficientToUse() override;
  // Logs the names of all targets in the trigger.
  void Debug();

  static void Describe(engine::Description<MeleeEfficiencyChecker>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  NearbyList<engine::Collider> targets;
};

// Recommends its skill, usually a heal, while the owner or a friend in the trigger is low on
// health.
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

// Recommends its skill while an enemy is in the trigger and a projectile could hit that enemy.
// Checks this twice a second.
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
  // Returns the enemy that a shot towards this position would hit. Null if something is in the way.
  IDamageable* FindEnemyTowards(engine::Vector2 position) const;

  engine::Vector2 checkBoxSize{1, 1};
  NearbyList<IDamageable> possibleTargets;
  engine::Ref<IDamageable> accessibleTarget;
  engine::RoutineHandle looking;
};

}  // namespace game
