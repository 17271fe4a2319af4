// Components that raise events when something enters or leaves the trigger of their object.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace game {

class Player;

class PhysicalTrigger : public engine::Component {
 public:
  void EnableCollider();
  void DisableCollider();
  void ClearEvents();

  engine::Event<engine::Collider&> TriggerEnterEvent;
  engine::Event<engine::Collider&> TriggerExitEvent;

  static void Describe(engine::Description<PhysicalTrigger>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override { TriggerEnterEvent(other); }
  void OnTriggerExit(engine::Collider& other) override { TriggerExitEvent(other); }

 private:
  engine::Ref<engine::Collider> collider;
};

// Raises events when the hero enters or leaves its trigger. Content files (JSON) can connect these
// events.
class PhysicalTriggerPlayer : public engine::Component {
 public:
  engine::AuthoredEvent<Player&> TriggerEnterEvent;
  engine::AuthoredEvent<Player&> TriggerExitEvent;

  static void Describe(engine::Description<PhysicalTriggerPlayer>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
};

}  // namespace game
