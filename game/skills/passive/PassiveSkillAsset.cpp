/*
 * Reads the name and icon of a passive skill from content, looks up its description, and turns a
 * list of such assets into skills.
 */
#include "game/skills/passive/PassiveSkillAsset.h"

#include "engine/content/Describe.h"
#include "engine/picture/Sprite.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(PassiveSkillAsset);

void PassiveSkillAsset::Describe(engine::Description<PassiveSkillAsset>& d) {
  d.Field("name", &PassiveSkillAsset::name).Field("icon", &PassiveSkillAsset::icon);
}

// For the name "Thorns" the key is "ThornsDescription".
std::string PassiveSkillAsset::GetDescription() const { return Localize(name + "Description"); }

std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets) {
  std::vector<std::shared_ptr<PassiveSkill>> passives;
  // Keeps the order of the assets. None of the references may be empty.
  for (const auto& asset : assets) passives.push_back(asset->GetInstance());
  return passives;
}

}  // namespace game
