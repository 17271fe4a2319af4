#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "game/effects/passives/PassiveSkill.h"

namespace engine {
class Reader;
class Sprite;
}  // namespace engine

namespace game {

// Where a description comes from: the text that is called like the asset's file, or the passive
// skill itself.
ENGINE_ENUM(DescriptionType, int, GenerateUsingName, UsePassiveSkillDescription);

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

// Of the kinds that have no asset class of their own: it stands whole in an asset, with its
// numbers, and is copied for each use.
class HumblePassiveSkill : public PassiveSkill, public engine::Authored {
 public:
  // Its references are shared; nobody changes what they lead to.
  virtual std::shared_ptr<PassiveSkill> GetCopy() const = 0;
};

class HumblePassiveSkillAsset : public PassiveSkillAsset {
 public:
  std::shared_ptr<PassiveSkill> GetInstance() const override { return passiveSkill->GetCopy(); }
  std::string GetDescription() const override;

  static void Describe(engine::Description<HumblePassiveSkillAsset>& d);

 private:
  void CheckPassiveSkill(const engine::Reader& reader);

  DescriptionType descriptionType = DescriptionType::GenerateUsingName;
  std::unique_ptr<HumblePassiveSkill> passiveSkill;
};

// A new one of each.
std::vector<std::shared_ptr<PassiveSkill>> GetInstances(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets);

}  // namespace game
