#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

// Hits enemies who touch the trigger on the skill's object while the trigger is armed. The trigger
// covers the edge of a weapon, or the whole body. Each enemy is hit only once until the trigger is
// armed again.
class ContactSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<ContactSkill>& d);

 protected:
  void OnInitialized() override { SetArmed(false); }
  void OnAfterAction() override { SetArmed(false); }
  void OnTriggerEnter(engine::Collider& other) override;

  void SetArmed(bool armed);
  // The area that the trigger covers now.
  engine::Rect Reach() const;
  // Called for each enemy that touches the trigger, whether or not it takes damage.
  virtual void OnContact() {}
  // Called after OnContact, for each enemy that took damage.
  virtual void OnHit() {}

 private:
  engine::Ref<engine::Collider> collider;
  IgnoreList alreadyHit;  // null while disarmed
};

}  // namespace game
