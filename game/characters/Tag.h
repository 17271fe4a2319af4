#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace game {

// A label for characters, such as "undead". Skills and quests test for it.
class Tag : public engine::Asset {
 public:
  const std::string& Name() const { return name; }

  static void Describe(engine::Description<Tag>& d);

 private:
  std::string name;
};

}  // namespace game
