#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Authored.h"
#include "engine/object/Ref.h"
#include "game/core/LocalizationString.h"
#include "game/quests/QuestActions.h"

namespace game {

class Character;
class GoalModule;
class ItemAsset;
class Location;
class LocationAsset;

// Defines one goal of a quest: what the player must do, how often, and where. Subclasses in this
// folder count the progress through GoalModules.
//
// Some goals have no GoalModule, for example the goal to pull a lever. An NPC or an object in the
// location finds such a goal by its name, and adds to its progress.
class GoalAsset : public engine::Authored {
 public:
  using Locations = std::vector<engine::Ref<LocationAsset>>;
  using Modules = std::vector<std::unique_ptr<GoalModule>>;

  ~GoalAsset() override;

  // The name is unique only within the quest.
  const std::string& Name() const { return name; }
  int RequiredAmount() const { return requiredAmount; }

  // Whether the progress must be saved. False for goals that count it again when the game starts.
  virtual bool Savable() const { return true; }
  // The locations where the player can reach the goal. Empty if the goal isn't tied to certain
  // locations.
  virtual Locations LocationAssets() const = 0;
  // The item that the player has to bring, or null.
  virtual const ItemAsset* WantedItem() const { return nullptr; }
  // The item that this monster drops if the player kills it before taking the quest, or null. The
  // item later counts as proof, so that the player needn't kill the monster again.
  virtual const ItemAsset* DropBeforeQuest(const Character& /*prey*/,
                                           const Location& /*where*/) const {
    return nullptr;
  }
  // Creates new modules with each call.
  virtual Modules GetGoalModules() const;
  // For goals that consist in talking to an NPC: runs the actions of the talk. If one of them
  // fails, returns false, and the talk doesn't count.
  bool CallActions(Player& player) const;
  // The items that the actions of the talk give to the player.
  std::vector<const ItemAsset*> Gifts() const;

  // The line for the player, for example "Defeat 10 wolves (3/10)". Contains the progress only if
  // inProgress is true.
  std::string ToString(bool inProgress, int currentAmount) const;
  // For example "at location Forest, Cave". Empty if the goal has no locations.
  std::string GetLocationsText() const;

  static void Describe(engine::Description<GoalAsset>& d);

 protected:
  virtual const QuestActions* Actions() const { return nullptr; }
  // Returns the line for a goal without a text of its own.
  virtual std::string ToStringLegacy(bool inProgress, int currentAmount) const;

  // Returns a text such as "Wolf - killed 3 / 10" if inProgress is true, and "Wolf - kill 10"
  // otherwise. All keys are localization keys. In this example, doneKey is the key of "killed", and
  // doKey is the key of "kill".
  std::string DescribeAmount(const std::string& whatKey, const std::string& doneKey,
                             const std::string& doKey, bool inProgress, int currentAmount) const;

 private:
  std::string name;
  int requiredAmount = 1;
  LocalizationString text;  // may hold {0}, the required amount
};

}  // namespace game
