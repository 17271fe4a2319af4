// Conditions for taking a quest, and actions that run when a quest is taken, talked about or
// finished. All of them are defined in QuestActionKinds.cpp. The content file (JSON) of a quest
// lists those that the quest uses.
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
  // Returns false if the action failed.
  virtual bool Invoke(Player& player) const = 0;
  // The item that the action gives, if it needs room in the bag. Null for actions that give
  // nothing.
  virtual const ItemAssetInfo* Gift() const { return nullptr; }

  static void Describe(engine::Description<IQuestAction>&) {}
};

using QuestActions = std::vector<std::unique_ptr<IQuestAction>>;

// Runs the actions in their order and stops at the first that fails. Returns false in that case. If
// the bag has no room for all gifts together, warns the player and runs none of the actions.
bool CallActions(const QuestActions& actions, Player& player);
std::vector<const ItemAsset*> Gifts(const QuestActions& actions);

}  // namespace game
