#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace game {

// Who somebody is. Quests name the people who begin and end them by this, and whoever has the same
// one in two places is the same person.
class NPCName : public engine::Asset {
 public:
  // The key of a text.
  const std::string& Name() const { return name; }
  const std::string& ToString() const { return name; }
  std::string Localize() const;

  static void Describe(engine::Description<NPCName>& d);

 private:
  std::string name;
};

}  // namespace game
