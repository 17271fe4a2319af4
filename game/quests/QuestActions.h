// What a quest asks of a player before it can be taken, and what happens when it is taken, talked
// about or finished. The kinds stand in QuestActions.cpp; quests in content list them.
#pragma once

#include <memory>
#include <vector>

#include "engine/object/Authored.h"

namespace game {

class ItemAsset;
class Player;
struct ItemAssetInfo;

class IQuestRequirement : public engine::Authored {
 public:
  virtual bool Check(Player& player) const = 0;
  virtual int RequiredLvl() const { return 0; }

  static void Describe(engine::Description<IQuestRequirement>&) {}
};

class IQuestAction : public engine::Authored {
 public:
  // False when it failed.
  virtual bool Invoke(Player& player) const = 0;
  // Something that needs room in the bag; null for all others.
  virtual const ItemAssetInfo* Gift() const { return nullptr; }

  static void Describe(engine::Description<IQuestAction>&) {}
};

using QuestActions = std::vector<std::unique_ptr<IQuestAction>>;

// One after the other, up to the first that fails; false when one did. When the gifts among them
// don't fit into the bag together, the player is told, and none runs.
bool CallActions(const QuestActions& actions, Player& player);
std::vector<const ItemAsset*> Gifts(const QuestActions& actions);

}  // namespace game
