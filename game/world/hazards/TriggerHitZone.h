#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class OverlapTriggerBase;
class PhysicalTrigger;

// A zone that goes off a moment after something has entered it. Then it raises TriggerEvent with
// all colliders that are inside the zone. It does no damage by itself: the content files (JSON)
// connect the event with the harmful part, such as a HazardBlast.
class TriggerHitZone : public engine::Component {
 public:
  // Starts the countdown until the zone goes off, even during the cooldown.
  void StartCast();
  bool InAction() const { return castTimer > 0; }
  bool InCooldown() const { return cooldownTimer > 0; }

  // Raised when the countdown starts. Show a warning here: there is still a moment to get out.
  engine::AuthoredEvent<> WarnEvent;
  engine::AuthoredEvent<const std::vector<engine::Collider*>&> TriggerEvent;

  static void Describe(engine::Description<TriggerHitZone>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  void OnEnter(engine::Collider& other);

  float castDuration = 0.2f;
  float cooldownDuration = 3;
  engine::Ref<PhysicalTrigger> physicalTrigger;
  engine::Ref<OverlapTriggerBase> overlapTrigger;
  float castTimer = 0;
  float cooldownTimer = 0;
};

}  // namespace game
