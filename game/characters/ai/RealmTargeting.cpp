/*
 * Gives a monster its target and spreads that target through its group. Hits and SetTargetIfNone
 * both lead to OnDamageTaken, which fills the attacker list of ThreatSeeker, and EstimateTargets
 * picks from that list. A first target raises BattleStarted, on which the sharer offers the
 * opponent to friends, whose managers may raise the event in turn. This chain ends because a
 * manager with a target ignores such offers.
 */
#include "game/characters/ai/RealmTargeting.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(RealmTargetManager);
ENGINE_CLASS(RealmTargetSeeker);
ENGINE_CLASS(RealmTargetSharer);

void RealmTargetManager::Describe(engine::Description<RealmTargetManager>& d) {
  d.Base<ThreatSeeker>();
}

void RealmTargetManager::SetTargetIfNone(Character& target) {
  if (!targetEnemy) AddTarget(target);
}

void RealmTargetManager::OnDamageTaken(const HitResult& hit) {
  if (!hit.attacker || hit.attacker->Dead()) return;
  Register(*hit.attacker);
  auto* pet = dynamic_cast<PetCharacter*>(hit.attacker.Get());
  // A master that is new to the list starts with threat 0. If its companion hits with threat 10,
  // the companion is chosen, and the master follows only when the companion can't be reached or is
  // gone.
  if (pet && pet->Master() && !pet->Master()->Dead()) Register(*pet->Master());
  if (hit.attacker->Reachable()) AddThreat(*hit.attacker, hit.threat);
  // While there is a target, a greater threat has to wait for the next estimate, usually the one
  // after Forget.
  if (!targetEnemy) EstimateTargets();
}

void RealmTargetManager::OnGone(Character& attacker) {
  // Must be read before Unregister, which clears targetEnemy.
  bool wasTarget = targetEnemy == &attacker;
  Unregister(attacker);
  if (wasTarget) EstimateTargets();
}

void RealmTargetManager::EstimateTargets() {
  bool hadTarget = bool(targetEnemy);
  targetEnemy = WorstAttacker();
  // Raised after targetEnemy is set, so a friend that offers the same opponent back finds a target
  // here and changes nothing.
  if (!hadTarget && targetEnemy) BattleStarted(*targetEnemy);
}

void RealmTargetManager::Update() {
  if (Forget()) EstimateTargets();
}

void RealmTargetSeeker::Describe(engine::Description<RealmTargetSeeker>& d) {
  d.Needed("targetManager", &RealmTargetSeeker::targetManager)
      .Needed("checkZone", &RealmTargetSeeker::checkZone);
}

void RealmTargetSeeker::Update() {
  constexpr float checkFrequency = 1.5f;
  timer += Time().Delta();
  if (timer <= checkFrequency) return;
  timer = 0;
  if (targetManager->HasTarget()) return;
  for (engine::Collider* each : checkZone->GetColliders()) {
    auto* found = each->Object().Get<Character>();
    if (!found || found->Dead() || found->Side() == targetManager->Owner().Side()) continue;
    // The first reachable enemy becomes the target, and the manager then ignores the rest. An
    // unreachable one is registered without becoming the target, so the next one still gets its
    // chance.
    targetManager->SetTargetIfNone(*found);
  }
}

void RealmTargetSharer::Describe(engine::Description<RealmTargetSharer>& d) {
  d.Needed("targetManager", &RealmTargetSharer::targetManager)
      .Needed("shareZone", &RealmTargetSharer::shareZone);
}

void RealmTargetSharer::Awake() {
  targetManager->BattleStarted.Add(this, &RealmTargetSharer::Share);
}

void RealmTargetSharer::Share(Character& opponent) {
  Side side = targetManager->Owner().Side();
  if (opponent.Side() == side) return;
  for (engine::Collider* each : shareZone->GetColliders()) {
    auto* found = each->Object().Get<Character>();
    if (!found || found->Dead() || found->Side() != side) continue;
    auto* manager = found->Object().GetInChildren<RealmTargetManager>();
    if (manager) manager->SetTargetIfNone(opponent);
  }
}

}  // namespace game
