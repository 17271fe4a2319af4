#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

// Hits whoever touches the trigger on its object while that is switched on: with the weapon's edge,
// or with the whole body. Each of them once while it is on.
class ContactSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<ContactSkill>& d);

 protected:
  void OnInitialized() override { SetArmed(false); }
  void OnAfterAction() override { SetArmed(false); }
  void OnTriggerEnter(engine::Collider& other) override;

  void SetArmed(bool armed);
  // Where it would hit now.
  engine::Rect Reach() const;
  // With each enemy who was touched, hurt or not.
  virtual void OnContact() {}
  // After each who was hurt.
  virtual void OnHit() {}

 private:
  engine::Ref<engine::Collider> collider;
  IgnoreList alreadyHit;  // none while it is off
};

}  // namespace game
