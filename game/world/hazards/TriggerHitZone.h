#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class OverlapTriggerBase;
class PhysicalTrigger;

// Goes off a moment after something has come in, and tells who is inside by then. What happens to
// them is up to whoever listens.
class TriggerHitZone : public engine::Component {
 public:
  // Also while it cools down.
  void StartCast();
  bool InAction() const { return castTimer > 0; }
  bool InCooldown() const { return cooldownTimer > 0; }

  // A moment to get out again: whoever is inside should see that something comes.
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
