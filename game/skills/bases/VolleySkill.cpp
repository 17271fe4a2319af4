/*
 * Sends the projectiles of a volley one by one, with a pause after each.
 */
#include "game/skills/bases/VolleySkill.h"

#include "engine/content/Describe.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(VolleySkill);

void VolleySkill::Describe(engine::Description<VolleySkill>& d) {
  d.Base<ShotSkill>().Field("projectiles", &VolleySkill::projectiles);
}

engine::Routine VolleySkill::OnLongAction() {
  for (int sent = 0; sent < projectiles; ++sent) {
    Send();
    // The last projectile is followed by a pause too, so the routine takes as long as
    // ActionDuration says.
    co_yield engine::Seconds{Pause()};
  }
}

std::string VolleySkill::GetDescription() const {
  return GetDamageLines() + GetValueString("Projectiles", static_cast<float>(projectiles)) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
