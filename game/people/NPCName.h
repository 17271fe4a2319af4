#pragma once

#include <string>

#include "engine/content/Asset.h"

namespace game {

// The identity of an NPC. Quests refer to NPCs by this asset. If objects in two locations have the
// same NPCName, they are the same NPC.
class NPCName : public engine::Asset {
 public:
  // The localization key of the name.
  const std::string& Name() const { return name; }
  const std::string& ToString() const { return name; }
  std::string Localize() const;

  static void Describe(engine::Description<NPCName>& d);

 private:
  std::string name;
};

}  // namespace game
