/*
 * Reads a passive skill with its name and icon from the JSON, and makes the copies of it that
 * characters run.
 */
#include "game/effects/passives/PassiveSkillAsset.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(PassiveSkillAsset);

void PassiveSkillAsset::Describe(engine::Description<PassiveSkillAsset>& d) {
  d.Field("name", &PassiveSkillAsset::name)
      .NamesText()
      .Field("icon", &PassiveSkillAsset::icon)
      .Needed("passiveSkill", &PassiveSkillAsset::passiveSkill)
      .AfterReading(&PassiveSkillAsset::NamePassiveSkill);
}

// Runs after reading, when both fields are filled. The copy constructor of PassiveSkill passes the
// name on, so each later copy finds its description.
void PassiveSkillAsset::NamePassiveSkill() {
  if (passiveSkill) passiveSkill->name = name;
}

std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets) {
  std::vector<std::shared_ptr<PassiveSkill>> passives;
  for (const auto& asset : assets) passives.push_back(asset->GetInstance());
  return passives;
}

}  // namespace game
