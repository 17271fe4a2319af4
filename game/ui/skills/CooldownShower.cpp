/*
 * Draws a cooldown as a partly filled image with a number, and feeds it from the events of a
 * skill. SkillCooldownShower passes the times from CooldownDropped on to SetState, and
 * ChargesChanged decides whether the display is active. ResetSkill takes both handlers off the old
 * skill and clears the reference, which is what lets the next SetSkill through.
 */
#include "game/ui/skills/CooldownShower.h"

#include <cmath>
#include <unordered_map>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Culture.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Numbers.h"
#include "game/skills/Skill.h"

namespace game {

ENGINE_CLASS(CooldownShower);
ENGINE_CLASS(SkillCooldownShower);

void CooldownShower::Describe(engine::Description<CooldownShower>& d) {
  d.Needed("background", &CooldownShower::background)
      .Needed("cooldownFill", &CooldownShower::cooldownFill)
      .Needed("cooldownLabel", &CooldownShower::cooldownLabel);
}

void CooldownShower::SetState(float duration, float left) {
  float ratio = left / duration;
  // ResetState passes 0 and 0, whose ratio is NaN, and a duration of 0 with time left gives
  // infinity. Both count as not running. With 3 of 12 seconds left, the fill is 0.25.
  bool runs = ratio > 0 && std::isfinite(ratio);
  background->SetEnabled(runs);
  cooldownFill->SetFillAmount(runs ? ratio : 0);
  cooldownLabel->SetText(runs ? std::string_view(GetString(left)) : "");
}

const std::string& CooldownShower::GetString(float value) {
  static std::unordered_map<float, std::string> valueStrings;
  // Rounding before the lookup lets nearby values share one text: 3.4 and 2.9 both use the entry
  // for 3, and 0.46 uses the one for 0.5.
  float shown = value > 1 ? std::nearbyint(value) : RoundToOneDecimal(value);
  // A new key starts with an empty text, which marks it as not formatted yet. References to the
  // values of an unordered_map survive later insertions, so the result can be returned by
  // reference.
  std::string& text = valueStrings[shown];
  if (text.empty()) text = engine::Culture::Device().Format(shown);
  return text;
}

void SkillCooldownShower::Describe(engine::Description<SkillCooldownShower>& d) {
  d.Needed("cooldownShower", &SkillCooldownShower::cooldownShower);
}

void SkillCooldownShower::SetSkill(Skill* newSkill) {
  if (skill) return;
  skill = newSkill;
  skill->ChargesChanged.Add(this, &SkillCooldownShower::OnChargesChanged);
  skill->CooldownDropped.Add(this, &SkillCooldownShower::OnCooldownDropped);
  // Show the charges now, because a skill can be put into a slot during its cooldown.
  OnChargesChanged(skill->CurrentCharges(), skill->MaxCharges());
}

void SkillCooldownShower::ResetSkill() {
  if (skill) {
    skill->ChargesChanged.Remove(this, &SkillCooldownShower::OnChargesChanged);
    skill->CooldownDropped.Remove(this, &SkillCooldownShower::OnCooldownDropped);
  }
  skill = nullptr;
  cooldownShower->ResetState();
}

void SkillCooldownShower::OnChargesChanged(int current, int) {
  cooldownShower->Object().SetActive(current == 0);
}

void SkillCooldownShower::OnCooldownDropped(float duration, float left) {
  cooldownShower->SetState(duration, left);
}

}  // namespace game
