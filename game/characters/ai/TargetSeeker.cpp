/*
 * Keeps a list of attackers with their threat and derives the target from it. ThreatSeeker does
 * the bookkeeping, from subscribing to an attacker's events to letting threat fade, and its
 * subclasses decide when to choose anew. A sighted enemy takes the same path as one that has hit
 * the owner, through OnDamageTaken. EnemyTargetSeeker chooses after each hit that counts, and
 * searches its surroundings when the list yields nobody.
 */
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
ENGINE_CLASS(ThreatSeeker);
ENGINE_CLASS(EnemyTargetSeeker);

namespace {

constexpr float distanceToEnemy = 3;
constexpr float distanceToMaster = 40;
constexpr engine::Vector2 aggressiveView{750, 500};
constexpr engine::Vector2 protectiveView{150, 150};

}  // namespace

void ThreatSeeker::Describe(engine::Description<ThreatSeeker>& d) {
  d.Field("owner", &ThreatSeeker::owner);
}

Character* ThreatSeeker::TargetEnemy() const {
  // An enemy takes precedence. The master is returned only while there is none.
  return targetEnemy ? targetEnemy.Get() : masterTarget.Get();
}

float ThreatSeeker::DistanceToTarget() const {
  // The result is a fixed value for the kind of target, not a measured distance: 3 for an enemy,
  // 40 for the master, 0 without a target.
  if (targetEnemy) return distanceToEnemy;
  return masterTarget ? distanceToMaster : 0;
}

void ThreatSeeker::Awake() {
  // An owner set in the content wins over the character on this object. One of the two must exist,
  // because the next line uses it.
  if (!owner) owner = Object().Get<Character>();
  owner->Stats().health.DamageTakenEvent.Add(this, &ThreatSeeker::OnDamageTaken);
}

void ThreatSeeker::OnDestroy() {
  attackersData.clear();
  targetEnemy = nullptr;
}

void ThreatSeeker::AddTarget(Character& target) {
  // Passes the sighting off as a hit with threat 1, so that the OnDamageTaken of the subclass
  // registers the target and chooses. No damage is dealt.
  HitResult sight;
  sight.attacker = &target;
  sight.threat = 1;
  sight.damageType = DamageType::Physic;
  OnDamageTaken(sight);
}

// Goes through Unregister instead of clearing the list, because the event handlers have to be
// removed, too. Each call shortens the list, which ends the loop.
void ThreatSeeker::ForgetEnemies() {
  while (!attackersData.empty()) Unregister(*attackersData.back().character);
}

void ThreatSeeker::Register(Character& attacker) {
  // A second entry would split the attacker's threat, and a second subscription would call the
  // handlers twice.
  auto known = std::ranges::find(attackersData, engine::Ref(&attacker), &Attacker::character);
  if (known != attackersData.end()) return;
  attackersData.push_back({&attacker, 0});
  attacker.Stats().health.SelfDeathEvent.Add(this, &ThreatSeeker::OnGone);
  attacker.DestroyedEvent.Add(this, &ThreatSeeker::OnGone);
  attacker.ReachabilityChanged.Add(this, &ThreatSeeker::OnReachabilityChanged);
}

void ThreatSeeker::Unregister(Character& attacker) {
  // The parameter refers to the character and not to the list entry, so it can still be used after
  // the entry is erased.
  std::erase_if(attackersData, [&](const Attacker& each) { return each.character == &attacker; });
  attacker.Stats().health.SelfDeathEvent.Remove(this, &ThreatSeeker::OnGone);
  attacker.DestroyedEvent.Remove(this, &ThreatSeeker::OnGone);
  attacker.ReachabilityChanged.Remove(this, &ThreatSeeker::OnReachabilityChanged);
  if (targetEnemy == &attacker) targetEnemy = nullptr;
}

void ThreatSeeker::AddThreat(Character& attacker, float threat) {
  // The attacker must have been registered before, since the result of the search is used
  // unchecked.
  std::ranges::find(attackersData, engine::Ref(&attacker), &Attacker::character)->threat += threat;
}

bool ThreatSeeker::Forget() {
  constexpr float decreaseAggroEvery = 2;
  constexpr float keptThreat = 0.7f;
  aggroTimer += Time().Delta();
  if (aggroTimer <= decreaseAggroEvery) return false;
  // Every two seconds, threat falls to 70 percent: 100 becomes 70, then 49. Old hits thus weigh
  // less than new ones.
  for (Attacker& attacker : attackersData) attacker.threat *= keptThreat;
  aggroTimer = 0;
  return true;
}

Character* ThreatSeeker::WorstAttacker() const {
  const Attacker* worst = nullptr;
  for (const Attacker& each : attackersData) {
    if (!each.character->Reachable()) continue;
    // On equal threat, the attacker registered earlier stays the choice.
    if (!worst || each.threat > worst->threat) worst = &each;
  }
  return worst ? worst->character.Get() : nullptr;
}

void EnemyTargetSeeker::Describe(engine::Description<EnemyTargetSeeker>& d) {
  d.Base<ThreatSeeker>().Field("behaviourType", &EnemyTargetSeeker::behaviourType);
}

void EnemyTargetSeeker::SetTargetIfAggressive(Character& target) {
  if (behaviourType == BehaviourType::Aggressive) SetTarget(target);
}

void EnemyTargetSeeker::OnDamageTaken(const HitResult& hit) {
  if (!hit.attacker || !hit.attacker->Reachable() || hit.attacker->Dead()) return;
  Register(*hit.attacker);
  AddThreat(*hit.attacker, hit.threat);
  targetEnemy = WorstAttacker();
}

void EnemyTargetSeeker::OnReachabilityChanged(Character& attacker, bool reachable) {
  // Drops the attacker along with its threat, whereas RealmTargetManager keeps it in the list. If
  // it was the target, the next Update looks for another.
  if (!reachable) Unregister(attacker);
}

void EnemyTargetSeeker::Update() {
  // The result can be ignored: all threats shrink by the same factor, so their order stays the
  // same.
  Forget();
  if (targetEnemy) return;
  targetEnemy = WorstAttacker();
  if (!targetEnemy) TryFindTarget();
}

void EnemyTargetSeeker::TryFindTarget() {
  if (behaviourType == BehaviourType::Peaceful) return;
  // Time counts only while there is no target, and the search runs in a later frame than the one
  // that fills the timer.
  if (targetFindTimer < checkTargetEvery) {
    targetFindTimer += Time().Delta();
    return;
  }
  targetFindTimer = 0;
  engine::Vector2 place = Owner().Object().Position();
  // Peaceful has already returned above, so the small view is for the remaining behaviour.
  auto view = behaviourType == BehaviourType::Aggressive ? aggressiveView : protectiveView;
  Character* nearest = nullptr;
  float nearestDistance = 0;
  for (engine::Collider* each :
       World().Get<engine::Physics>().OverlapBox(place, view, PhysicalLayers::CharacterLayer)) {
    auto* found = each->Object().Get<Character>();
    // Skip characters that can't be reached. If one of them were the nearest, the owner would find
    // no other enemy.
    if (!found || found->Side() == Owner().Side() || found->Dead() || !found->Reachable()) continue;
    float distance = Distance(found->Object().Position(), place);
    // nearestDistance means nothing until nearest is set, hence the test for null first.
    if (nearest && distance >= nearestDistance) continue;
    nearest = found;
    nearestDistance = distance;
  }
  if (nearest) SetTarget(*nearest);
}

}  // namespace game
