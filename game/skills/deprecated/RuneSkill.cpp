/*
 * Guards the life cycle of a rune's skill with two flags, and finds skill templates by identity.
 * Initialize and Terminate wrap the hooks of the derived class so that Owner() is valid inside
 * both hooks. After Terminate there is no owner until the next Initialize.
 */
#include "game/skills/deprecated/RuneSkill.h"

#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/skills/Skill.h"

namespace game {

ENGINE_CLASS(RuneSkillTemplates);

void RuneSkill::Initialize(Character& character) {
  if (initialized) throw std::logic_error("This passive skill has been already initialized!");
  owner = &character;
  OnInitialize();
  // Set only after the hook has returned: if OnInitialize throws, the skill still counts as not
  // initialized.
  initialized = true;
  terminated = false;
}

void RuneSkill::Terminate() {
  if (terminated) throw std::logic_error("This passive skill has been already terminated!");
  if (!initialized) throw std::logic_error("This passive skill has NOT been initialized yet!");
  OnTerminate();
  owner = nullptr;
  initialized = false;
  terminated = true;
}

bool RuneSkill::CanBeUsed(SkillUnavailabilityReason& reason) const {
  reason = SkillUnavailabilityReason::None;
  return true;
}

void RuneSkillTemplates::Describe(engine::Description<RuneSkillTemplates>& d) {
  d.Field("skillTemplates", &RuneSkillTemplates::skillTemplates);
}

engine::TemplateOf<Skill> RuneSkillTemplates::GetTemplate(const SkillBaseId& identity) const {
  for (const auto& each : skillTemplates) {
    // The template's fields can't be read. So create an object for a moment, and read the object's
    // fields.
    engine::SceneObject& copy = each.Get()->CreateAsleep();
    // Compares addresses, so the caller must pass the very identity object that the skill refers
    // to, not an equal copy.
    const bool found = copy.GetRequired<Skill>().SkillBaseId() == &identity;
    copy.Destroy();
    if (found) return each;
  }
  return {};
}

}  // namespace game
