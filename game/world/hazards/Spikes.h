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

// A trap that hits everybody who stands on it, except characters of its own side. Strikes a moment
// after the first character has stepped on it. Strikes again after each cooldown while somebody
// stands there.
class Spikes : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override;

  // Raised after each strike. The content files (JSON) use this event to play an animation and a
  // sound.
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

  game::Side side = Side::Wild;  // characters of this side are spared
  float damage = 300;            // base damage; see HazardDamage()
  float castDuration = 0.2f;
  float cooldownDuration = 3;
  EffectSpecs effects;
  engine::Ref<PhysicalTrigger> physicalTrigger;
  engine::Ref<OverlapTriggerBase> overlapTrigger;
  engine::TemplateOf<ZoneMarker> zoneMarkerTemplate;

  engine::Ref<ZoneMarker> zoneMarker;
  HitData hitData;
  bool inAction = false;
  // The colliders that have entered. A destroyed collider raises no exit event, so Update removes
  // it.
  std::vector<engine::Ref<engine::Collider>> targets;
};

}  // namespace game
