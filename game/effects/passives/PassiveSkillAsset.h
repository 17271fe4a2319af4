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

// A passive skill as items, effects and the skill tree name it: what players read and see of it,
// and the passive skill itself, to be copied for each use.
class PassiveSkillAsset : public engine::Asset {
 public:
  // A new one, which doesn't run yet.
  std::shared_ptr<PassiveSkill> GetInstance() const { return passiveSkill->GetCopy(); }

  // The key of its name; that of its description begins with it.
  const std::string& Name() const { return name; }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  std::string GetDescription() const { return passiveSkill->GetDescription(); }
  std::string GetDescriptionNoColor() const { return passiveSkill->GetDescriptionNoColor(); }

  static void Describe(engine::Description<PassiveSkillAsset>& d);

 private:
  void OwnPassiveSkill();

  std::string name;
  engine::Ref<engine::Sprite> icon;
  std::unique_ptr<PassiveSkill> passiveSkill;
};

// A new one of each.
std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets);

}  // namespace game
