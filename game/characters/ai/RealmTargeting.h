// Monsters that fight as groups.
#pragma once

#include "engine/object/Event.h"
#include "game/characters/ai/TargetSeeker.h"

namespace game {

class OverlapTriggerBase;

// Stays with its target, and looks anew at who hurts most only now and then. The master of a pet
// counts as an attacker, too.
class RealmTargetManager : public ThreatSeeker {
 public:
  void SetTargetIfNone(Character& target) override;

  // With the new enemy, when it had none before.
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

// Finds enemies for it in a zone.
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

// Calls its friends in a zone into each battle.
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
