/*
 * Binds a skill's id, name and icon to their data fields, and finds its description by key: the
 * name "Dash" gives "DashDescription".
 */
#include "game/skills/SkillBaseId.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(SkillBaseId);

std::string SkillBaseId::GetDescription() const { return Localize(name + "Description"); }

void SkillBaseId::Describe(engine::Description<SkillBaseId>& d) {
  d.Field("id", &SkillBaseId::id)
      .Field("name", &SkillBaseId::name)
      .NamesText({"", "Description"})
      .Field("icon", &SkillBaseId::icon);
}

}  // namespace game
