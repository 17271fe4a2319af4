// The AI of monsters that fight in groups.
#pragma once

#include "engine/object/Event.h"
#include "game/characters/ai/TargetSeeker.h"

namespace game {

class OverlapTriggerBase;

// Chooses the attacker that is the greatest threat as the target, and reconsiders that only every
// few seconds. If a companion attacks, its master counts as an attacker, too.
class RealmTargetManager : public ThreatSeeker {
 public:
  void SetTargetIfNone(Character& target) override;

  // Raised when a monster that had no target gets one. Passes that target.
  engine::Event<Character&> BattleStarted;

  static void Describe(engine::Description<RealmTargetManager>& d);

 protected:
  void Update() override;
  void OnDamageTaken(const HitResult& hit) override;
  void OnGone(Character& attacker) override;
  void OnReachabilityChanged(Character&, bool) override { EstimateTargets(); }

 private:
  void EstimateTargets();
};

// Looks for enemies in a zone and hands them to the RealmTargetManager of the same monster.
class RealmTargetSeeker : public engine::Component {
 public:
  static void Describe(engine::Description<RealmTargetSeeker>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<RealmTargetManager> targetManager;
  engine::Ref<OverlapTriggerBase> checkZone;
  float timer = 0;
};

// Calls friends to help. When a battle starts, all friends in a zone that have no target get the
// same target as the owner.
class RealmTargetSharer : public engine::Component {
 public:
  static void Describe(engine::Description<RealmTargetSharer>& d);

 protected:
  void Awake() override;

 private:
  void Share(Character& opponent);

  engine::Ref<RealmTargetManager> targetManager;
  engine::Ref<OverlapTriggerBase> shareZone;
};

}  // namespace game
