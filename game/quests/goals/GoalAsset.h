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

// One thing that a quest wants: how much of it, where, and what counts it. Its kinds stand beside
// it. Goals that nothing counts, such as a lever to pull, are advanced by their name, from people
// and from things in the world.
class GoalAsset : public engine::Authored {
 public:
  using Locations = std::vector<engine::Ref<LocationAsset>>;
  using Modules = std::vector<std::unique_ptr<GoalModule>>;

  ~GoalAsset() override;

  // Within its quest.
  const std::string& Name() const { return name; }
  int RequiredAmount() const { return requiredAmount; }

  // False for what is counted anew whenever the game starts.
  virtual bool Savable() const { return true; }
  // Where it can be done; none when that is nowhere in particular.
  virtual Locations LocationAssets() const = 0;
  // What the player has to bring; null when that is nothing.
  virtual const ItemAsset* WantedItem() const { return nullptr; }
  // What this one leaves behind when it is beaten before anybody has asked for that, so that it
  // needn't be beaten again; null when that is nothing.
  virtual const ItemAsset* LeftUnasked(const Character& /*prey*/, const Location& /*where*/) const {
    return nullptr;
  }
  // New ones with every call.
  virtual Modules GetGoalModules() const;
  // Before progress by talking counts. False when one of them failed.
  bool CallActions(Player& player) const;
  // What they give.
  std::vector<const ItemAsset*> Gifts() const;

  // The line that players read: "Defeat 10 wolves (3/10)". Counts only while it is in progress.
  std::string ToString(bool inProgress, int currentAmount) const;
  // "at location Forest, Cave", or nothing.
  std::string GetLocationsText() const;

  static void Describe(engine::Description<GoalAsset>& d);

 protected:
  virtual const QuestActions* Actions() const { return nullptr; }
  // For those without a text of their own.
  virtual std::string ToStringLegacy(bool inProgress, int currentAmount) const;

  // "Wolf - killed 3 / 10 ", with the keys of the words for what was done and what is to be done.
  std::string DescribeAmount(const std::string& whatKey, const std::string& doneKey,
                             const std::string& doKey, bool inProgress, int currentAmount) const;

 private:
  std::string name;
  int requiredAmount = 1;
  LocalizationString text;  // may hold {0}, the required amount
};

}  // namespace game
