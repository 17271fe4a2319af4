#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/skills/passive/PassiveSkill.h"

namespace engine {
class Sprite;
}

namespace game {

// A passive skill as content describes it, with all its numbers. Makes a new one for each use.
class PassiveSkillAsset : public engine::Asset {
 public:
  virtual std::shared_ptr<PassiveSkill> GetInstance() const = 0;

  // The key of its name; that of its description begins with it.
  const std::string& Name() const { return name; }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  virtual std::string GetDescription() const;
  // For use within another coloured text.
  virtual std::string GetDescriptionNoColor() const { return GetDescription(); }

  static void Describe(engine::Description<PassiveSkillAsset>& d);

 private:
  std::string name;
  engine::Ref<engine::Sprite> icon;
};

// A new one of each.
std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets);

}  // namespace game
