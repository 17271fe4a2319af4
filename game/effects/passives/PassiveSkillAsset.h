#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/effects/passives/PassiveSkill.h"

namespace engine {
class Sprite;
}

namespace game {

// A passive skill that is set in the JSON. Items, effects and the skill tree refer to it. The asset
// has what players see (name, icon and description), and the passive skill itself, which is copied
// for each use.
class PassiveSkillAsset : public engine::Asset {
 public:
  // Returns a new copy, which doesn't run yet.
  std::shared_ptr<PassiveSkill> GetInstance() const { return passiveSkill->GetCopy(); }

  // The localization key of the name. The key of the description begins with it.
  const std::string& Name() const { return name; }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  std::string GetDescription() const { return passiveSkill->GetDescription(); }
  std::string GetDescriptionNoColor() const { return passiveSkill->GetDescriptionNoColor(); }

  static void Describe(engine::Description<PassiveSkillAsset>& d);

 private:
  void NamePassiveSkill();

  std::string name;
  engine::Ref<engine::Sprite> icon;
  std::unique_ptr<PassiveSkill> passiveSkill;
};

// Returns a new copy of each passive skill.
std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets);

}  // namespace game
