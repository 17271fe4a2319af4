#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace game {

class OverlapTriggerBase;

// Has the timing of an AffectedArea, but deals no damage. Callers find out from it whether the area
// is active, and which colliders are inside. Nothing uses it at present.
class SyncedAffectedArea : public engine::Component {
 public:
  SyncedAffectedArea& SetPosition(engine::Vector2 position);
  void Spawn(float duration);
  std::vector<engine::Collider*> GetColliders() const;
  bool IsActive() const { return isActive; }
  bool IsFinished() const { return isFinished; }

  static void Describe(engine::Description<SyncedAffectedArea>& d);

 protected:
  void OnDisable() override;

 private:
  engine::Routine Run(float duration);

  engine::Ref<OverlapTriggerBase> overlapTrigger;
  float startDamageIn = 0.5f;
  float endDamageIn = 0.5f;
  engine::AuthoredEvent<> startEvent;
  engine::AuthoredEvent<> endEvent;
  bool isActive = false;
  bool isFinished = false;
};

}  // namespace game
