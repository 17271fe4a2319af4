#pragma once

#include "engine/object/Ref.h"
#include "game/quests/goals/GoalModule.h"

namespace game {

class ItemAsset;
class ItemContainer;

// Sets a goal's progress to the number of certain items that the player has, and takes these items
// when the quest is finished. Items that wait for room in the bag count, too. Otherwise the goal
// would seem incomplete to a player with a full bag.
class CollectModule : public GoalModule {
 public:
  explicit CollectModule(const ItemAsset& wanted) : itemBase(wanted) {}

  void BeginTrack() override;
  void EndTrack() override;
  void OnQuestFinish() override;

 protected:
  virtual void Count(int owned);
  void OnInitialize() override;
  void OnTerminate() override { itemContainer = nullptr; }

 private:
  void Recount();
  // Calls Recount once in the next frame, however often the bag changes until then.
  void RecountLater();

  const ItemAsset& itemBase;
  engine::Ref<ItemContainer> itemContainer;
};

}  // namespace game
