#include "game/characters/ai/TargetSeeker.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(TargetSeekerBase);
ENGINE_CLASS(EnemyTargetSeeker);

namespace {

constexpr float distanceToEnemy = 3;
constexpr float distanceToMaster = 40;
constexpr engine::Vector2 aggressiveView{750, 500};
constexpr engine::Vector2 protectiveView{150, 150};
constexpr float keptThreat = 0.7f;  // after each time of forgetting

}  // namespace

void EnemyTargetSeeker::Describe(engine::Description<EnemyTargetSeeker>& d) {
  d.Field("owner", &EnemyTargetSeeker::owner)
      .Field("behaviourType", &EnemyTargetSeeker::behaviourType);
}

Character* EnemyTargetSeeker::TargetEnemy() const {
  return targetEnemy ? targetEnemy.Get() : masterTarget.Get();
}

float EnemyTargetSeeker::DistanceToTarget() const {
  if (targetEnemy) return distanceToEnemy;
  return masterTarget ? distanceToMaster : 0;
}

void EnemyTargetSeeker::Wake() {
  if (!owner) owner = Object().Get<Character>();
  owner->Stats().health.DamageTakenEvent.Add(this, &EnemyTargetSeeker::OnDamageTaken);
}

void EnemyTargetSeeker::OnDestroy() {
  attackersData.clear();
  targetEnemy = nullptr;
}

void EnemyTargetSeeker::SetTargetIfAggressive(Character& target) {
  if (behaviourType == BehaviourType::Aggressive) SetTarget(target);
}

void EnemyTargetSeeker::SetTarget(Character& target) {
  HitResult sight;
  sight.attacker = &target;
  sight.threat = 1;
  sight.damageType = DamageType::Physic;
  OnDamageTaken(sight);
}

void EnemyTargetSeeker::OnDamageTaken(const HitResult& hit) {
  if (!hit.attacker || !hit.attacker->Reachable() || hit.attacker->Dead()) return;
  Register(*hit.attacker);
  std::ranges::find(attackersData, hit.attacker, &Attacker::character)->threat += hit.threat;
  ReplaceTarget();
}

void EnemyTargetSeeker::Register(Character& attacker) {
  auto known = std::ranges::find(attackersData, engine::Ref(&attacker), &Attacker::character);
  if (known != attackersData.end()) return;
  attackersData.push_back({&attacker, 0});
  attacker.Stats().health.SelfDeathEvent.Add(this, &EnemyTargetSeeker::OnGone);
  attacker.DestroyedEvent.Add(this, &EnemyTargetSeeker::OnGone);
  attacker.ReachabilityChanged.Add(this, &EnemyTargetSeeker::OnReachabilityChanged);
}

void EnemyTargetSeeker::Unregister(Character& attacker) {
  std::erase_if(attackersData, [&](const Attacker& each) { return each.character == &attacker; });
  attacker.Stats().health.SelfDeathEvent.Remove(this, &EnemyTargetSeeker::OnGone);
  attacker.DestroyedEvent.Remove(this, &EnemyTargetSeeker::OnGone);
  attacker.ReachabilityChanged.Remove(this, &EnemyTargetSeeker::OnReachabilityChanged);
  if (targetEnemy == &attacker) targetEnemy = nullptr;
}

void EnemyTargetSeeker::OnReachabilityChanged(Character& attacker, bool reachable) {
  if (!reachable) Unregister(attacker);
}

void EnemyTargetSeeker::ReplaceTarget() {
  // Of equals, the one that came first.
  auto worst = std::ranges::max_element(attackersData, {}, &Attacker::threat);
  targetEnemy = worst == attackersData.end() ? nullptr : worst->character;
}

void EnemyTargetSeeker::Update() {
  aggroTimer += Time().Delta();
  if (aggroTimer > decreaseAggroEvery) {
    for (Attacker& attacker : attackersData) attacker.threat *= keptThreat;
    aggroTimer = 0;
  }
  if (targetEnemy) return;
  ReplaceTarget();
  if (!targetEnemy) TryFindTarget();
}

void EnemyTargetSeeker::TryFindTarget() {
  if (behaviourType == BehaviourType::Peaceful) return;
  if (targetFindTimer < checkTargetEvery) {
    targetFindTimer += Time().Delta();
    return;
  }
  targetFindTimer = 0;
  engine::Vector2 place = owner->Object().Position();
  auto view = behaviourType == BehaviourType::Aggressive ? aggressiveView : protectiveView;
  Character* nearest = nullptr;
  float nearestDistance = 0;
  for (engine::Collider* each :
       World().Get<engine::Physics>().OverlapBox(place, view, PhysicalLayers::CharacterLayer)) {
    auto* found = each->Object().Get<Character>();
    // Who can't be reached must not hide others behind it.
    if (!found || found->Side() == owner->Side() || found->Dead() || !found->Reachable()) continue;
    float distance = Distance(found->Object().Position(), place);
    if (nearest && distance >= nearestDistance) continue;
    nearest = found;
    nearestDistance = distance;
  }
  if (nearest) SetTarget(*nearest);
}

}  // namespace game
