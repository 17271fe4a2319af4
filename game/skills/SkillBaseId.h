#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// The identity that all copies of one skill share. Save files refer to a skill by its id.
class SkillBaseId : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  // The localization key of the skill's name. The keys of the skill's other texts begin with this
  // key. Old save files refer to the skill by this key, newer ones by Id().
  const std::string& SkillName() const { return name; }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  std::string GetDescription() const;

  static void Describe(engine::Description<SkillBaseId>& d);

 private:
  std::string id;
  std::string name;
  engine::Ref<engine::Sprite> icon;
};

}  // namespace game
