#include "game/effects/passives/PassiveSkillAsset.h"

#include "engine/content/Describe.h"
#include "engine/picture/Sprite.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(PassiveSkillAsset);
ENGINE_CLASS(HumblePassiveSkillAsset);

void PassiveSkillAsset::Describe(engine::Description<PassiveSkillAsset>& d) {
  d.Field("name", &PassiveSkillAsset::name).Field("icon", &PassiveSkillAsset::icon);
}

std::string PassiveSkillAsset::GetDescription() const { return Localize(name + "Description"); }

void HumblePassiveSkillAsset::Describe(engine::Description<HumblePassiveSkillAsset>& d) {
  d.Base<PassiveSkillAsset>()
      .Field("descriptionType", &HumblePassiveSkillAsset::descriptionType)
      .Field("passiveSkill", &HumblePassiveSkillAsset::passiveSkill)
      .AfterReading(&HumblePassiveSkillAsset::CheckPassiveSkill);
}

void HumblePassiveSkillAsset::CheckPassiveSkill(const engine::Reader& reader) {
  if (!passiveSkill) reader.Complain("it has no passiveSkill");
}

std::string HumblePassiveSkillAsset::GetDescription() const {
  if (descriptionType == DescriptionType::UsePassiveSkillDescription) {
    return passiveSkill->GetDescription();
  }
  return Localize(Asset::Name() + "Description");
}

std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets) {
  std::vector<std::shared_ptr<PassiveSkill>> passives;
  for (const auto& asset : assets) passives.push_back(asset->GetInstance());
  return passives;
}

}  // namespace game
