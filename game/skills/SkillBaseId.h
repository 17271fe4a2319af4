#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// What all copies of one skill share, and what saved games know it by.
class SkillBaseId : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  // The key from which those of all its texts are made. Older saves know skills by it.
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
