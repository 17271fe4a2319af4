#pragma once

#include "engine/object/Ref.h"
#include "game/quests/goals/GoalModule.h"

namespace game {

class ItemAsset;
class ItemContainer;

// Keeps a goal at the number of certain items in the player's bag, up and down, and takes them when
// the quest is finished. What waits for room there counts, too: a full bag mustn't hide that one
// has what was asked for.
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
  // Once for all changes of a frame.
  void RecountLater();

  const ItemAsset& itemBase;
  engine::Ref<ItemContainer> itemContainer;
};

}  // namespace game
