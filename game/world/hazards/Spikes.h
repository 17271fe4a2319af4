#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/HitData.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/foundation/Contracts.h"

namespace game {

class Location;
class OverlapTriggerBase;
class PhysicalTrigger;
class ZoneMarker;

// A trap: strikes the enemies of its side that stand on it, a moment after the first has stepped
// on, and again after a pause. As strong as its location is hard.
class Spikes : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override;

  // After each strike, so that content can show and sound it.
  engine::AuthoredEvent<> HitEvent;

  static void Describe(engine::Description<Spikes>& d);

 protected:
  void Update() override;
  void OnDisable() override { inAction = false; }

 private:
  void OnEnter(engine::Collider& other);
  void OnExit(engine::Collider& other);
  bool CanHurt(const engine::Collider& other) const;
  engine::Routine Strike();
  void HitAll();
  void ShowZone();

  game::Side side = Side::Wild;  // spared
  float damage = 300;            // at level 10, before the growth with the level
  float castDuration = 0.2f;
  float cooldownDuration = 3;
  EffectSpecs effects;
  engine::Ref<PhysicalTrigger> physicalTrigger;
  engine::Ref<OverlapTriggerBase> overlapTrigger;
  engine::TemplateOf<ZoneMarker> zoneMarkerTemplate;

  engine::Ref<ZoneMarker> zoneMarker;
  HitData hitData;
  bool inAction = false;
  // Who is gone without having left doesn't count.
  std::vector<engine::Ref<engine::Collider>> targets;
};

}  // namespace game
