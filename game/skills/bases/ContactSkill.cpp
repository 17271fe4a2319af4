/*
 * Switches the trigger and the list of enemies already hit together, so that each arming starts
 * with an empty list.
 */
#include "game/skills/bases/ContactSkill.h"

#include "engine/content/Describe.h"
#include "engine/physics/Collider.h"

namespace game {

ENGINE_CLASS(ContactSkill);

void ContactSkill::Describe(engine::Description<ContactSkill>& d) {
  d.Base<AttackSkill>().Needed("collider", &ContactSkill::collider);
}

void ContactSkill::SetArmed(bool armed) {
  collider->SetEnabled(armed);
  alreadyHit = armed ? std::make_shared<IgnoreList::element_type>() : nullptr;
}

engine::Rect ContactSkill::Reach() const { return collider->Bounds(); }

void ContactSkill::OnTriggerEnter(engine::Collider& other) {
  // Contacts while disarmed end here, as do colliders for which FindEnemy finds nobody.
  if (!alreadyHit || !FindEnemy(other, alreadyHit)) return;
  const bool hurt = TryDealDamage(other, alreadyHit);
  OnContact();
  if (hurt) OnHit();
}

}  // namespace game
