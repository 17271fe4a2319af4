/*
 * Checks players against the conditions of a quest and carries out its effects on items, locations
 * and cutscenes. The classes are local to this file and registered with ENGINE_CLASS, so other
 * code uses them through IQuestRequirement and IQuestAction. Their fields are filled in from the
 * quest's content by way of Describe. The result of Invoke steers CallActions: true lets the next
 * action run, false ends the list.
 */
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestActions.h"
#include "game/quests/QuestAsset.h"
#include "game/quests/QuestNote.h"
#include "game/ui/cutscenes/CutscenePlayer.h"
#include "game/world/locations/LocationManager.h"

namespace game {
namespace {

class MinLvlRequirement : public IQuestRequirement {
 public:
  bool Check(Player& player) const override { return player.Lvl() >= minLvl; }
  // QuestAsset::RequiredLvl takes the highest of these values. Even at the default of 1 the result
  // isn't 0, so a quest with this requirement doesn't count as a story quest.
  int RequiredLvl() const override { return minLvl; }

  static void Describe(engine::Description<MinLvlRequirement>& d) {
    d.Base<IQuestRequirement>().Field("minLvl", &MinLvlRequirement::minLvl);
  }

 private:
  int minLvl = 1;
};
ENGINE_CLASS(MinLvlRequirement);

class QuestFinishedRequirement : public IQuestRequirement {
 public:
  bool Check(Player& player) const override {
    return QuestNote::Of(player).IsFinished(*questAsset);
  }

  static void Describe(engine::Description<QuestFinishedRequirement>& d) {
    d.Base<IQuestRequirement>().Needed("questAsset", &QuestFinishedRequirement::questAsset);
  }

 private:
  engine::Ref<QuestAsset> questAsset;
};
ENGINE_CLASS(QuestFinishedRequirement);

class GiveItem : public IQuestAction {
 public:
  bool Invoke(Player& player) const override {
    return PlayerItems::Of(player).Inventory().TryAddItem(itemInfo.GetItemInstance());
  }
  // Lets CallActions count the room for all gifts before it runs anything. If two gifts need a
  // slot each and one slot is free, the player gets neither, instead of the first one again at
  // every attempt.
  const ItemAssetInfo* Gift() const override { return &itemInfo; }

  static void Describe(engine::Description<GiveItem>& d) {
    d.Base<IQuestAction>().Needed("itemInfo", &GiveItem::itemInfo);
  }

 private:
  ItemAssetInfo itemInfo;
};
ENGINE_CLASS(GiveItem);

// Takes items from the bag. If the player has too few of them, takes none, but still returns true.
class RemoveItem : public IQuestAction {
 public:
  bool Invoke(Player& player) const override {
    // A slot that becomes free here doesn't help a gift later in the same list, because
    // CallActions looks for room before the first action runs.
    PlayerItems::Of(player).Inventory().TryRemoveItem(itemInfo);
    return true;
  }

  static void Describe(engine::Description<RemoveItem>& d) {
    d.Base<IQuestAction>().Needed("itemInfo", &RemoveItem::itemInfo);
  }

 private:
  ItemAssetInfo itemInfo;
};
ENGINE_CLASS(RemoveItem);

class OpenLocation : public IQuestAction {
 public:
  bool Invoke(Player&) const override {
    LocationManager::Instance()->UnlockLocationTeleportation(*locationAsset, true);
    return true;
  }

  static void Describe(engine::Description<OpenLocation>& d) {
    d.Base<IQuestAction>().Needed("locationAsset", &OpenLocation::locationAsset);
  }

 private:
  engine::Ref<LocationAsset> locationAsset;
};
ENGINE_CLASS(OpenLocation);

// Plays a cutscene in front of all other windows.
class TellStory : public IQuestAction {
 public:
  bool Invoke(Player&) const override {
    // Without such a window the story is skipped, and the actions after it still run.
    if (auto* teller = UserInterface::GetWindow<CutscenePlayer>()) teller->Tell(*story);
    return true;
  }

  static void Describe(engine::Description<TellStory>& d) {
    d.Base<IQuestAction>().Needed("story", &TellStory::story);
  }

 private:
  engine::Ref<CutsceneAsset> story;
};
ENGINE_CLASS(TellStory);

}  // namespace
}  // namespace game
