// What content calls to give, take and count for the player's quests.
#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/quests/QuestNote.h"

namespace game {
namespace {

void AddProgress(Player& player, const QuestAsset& quest, const std::string& goalName, int amount) {
  Goal* goal = QuestNote::Of(player).FindGoalInProgress(quest, goalName);
  if (goal) goal->AddAmount(amount);
}

class GoalMessager : public engine::Component {
 public:
  void Trigger() { AddProgress(*Player::Current(), *questInProgress, questGoalName, amount); }

  static void Describe(engine::Description<GoalMessager>& d) {
    d.Needed("questInProgress", &GoalMessager::questInProgress)
        .Needed("questGoalName", &GoalMessager::questGoalName)
        .Field("amount", &GoalMessager::amount)
        .Method("Trigger", &GoalMessager::Trigger);
  }

 private:
  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
  int amount = 1;
};
ENGINE_CLASS(GoalMessager);

// The same for events that know the player.
class IncreaseGoalProgress : public engine::Component {
 public:
  void Invoke(Player& player) { AddProgress(player, *questInProgress, questGoalName, 1); }
  void InvokeForCurrent() { Invoke(*Player::Current()); }

  static void Describe(engine::Description<IncreaseGoalProgress>& d) {
    d.Needed("questInProgress", &IncreaseGoalProgress::questInProgress)
        .Needed("questGoalName", &IncreaseGoalProgress::questGoalName)
        .Method("Invoke", &IncreaseGoalProgress::Invoke)
        .Method("InvokeForCurrent", &IncreaseGoalProgress::InvokeForCurrent);
  }

 private:
  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
};
ENGINE_CLASS(IncreaseGoalProgress);

class ItemGiver : public engine::Component {
 public:
  void Invoke(Player& player) {
    PlayerItems::Of(player).Inventory().ForceAddItem(itemInfo.GetItemInstance());
  }

  static void Describe(engine::Description<ItemGiver>& d) {
    d.Needed("itemInfo", &ItemGiver::itemInfo).Method("Invoke", &ItemGiver::Invoke);
  }

 private:
  ItemAssetInfo itemInfo;
};
ENGINE_CLASS(ItemGiver);

// Tells whoever has too few what is missing.
class ItemRemover : public engine::Component {
 public:
  void Invoke(Player& player) {
    if (PlayerItems::Of(player).Inventory().TryRemoveItem(itemInfo)) return removedEvent(player);
    const ItemAsset& asset = *itemInfo.Asset();
    const std::string item =
        "<color=#" + GetHex(asset.Rarity()->Color()) + ">[" + Localize(asset.Name()) + "]</color>";
    GlobalEvents::CallWarning(Replace(Localize("YouDontHaveEnough"), "{item}", item));
  }

  static void Describe(engine::Description<ItemRemover>& d) {
    d.Needed("itemInfo", &ItemRemover::itemInfo)
        .Field("removedEvent", &ItemRemover::removedEvent)
        .Method("Invoke", &ItemRemover::Invoke);
  }

 private:
  ItemAssetInfo itemInfo;
  engine::AuthoredEvent<Player&> removedEvent;
};
ENGINE_CLASS(ItemRemover);

}  // namespace
}  // namespace game
