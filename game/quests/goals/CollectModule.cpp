/*
 * Measures a goal's progress by how many of an item the player owns, and takes the items when the
 * quest finishes. While the goal is tracked, a change in the inventory or its overflow container
 * schedules a Recount for the next frame, which sets the goal's amount to the number owned.
 * CollectGoalBase describes such a goal in content and creates its module.
 */
#include "game/quests/goals/CollectModule.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/FrameHelpers.h"
#include "game/items/containers/PlayerItems.h"
#include "game/quests/Quest.h"
#include "game/quests/goals/GoalAsset.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

void CollectModule::OnInitialize() { itemContainer = &PlayerItems::Of(Owner()).Inventory(); }

// Add the listeners before Recount. Recount may complete the step, which calls EndTrack at once.
// Listeners that are added after that would never be removed.
void CollectModule::BeginTrack() {
  itemContainer->ChangedEvent.Add(this, &CollectModule::RecountLater);
  itemContainer->OverflowItemContainer().ChangedEvent.Add(this, &CollectModule::RecountLater);
  Recount();
}

void CollectModule::EndTrack() {
  itemContainer->ChangedEvent.Remove(this, &CollectModule::RecountLater);
  itemContainer->OverflowItemContainer().ChangedEvent.Remove(this, &CollectModule::RecountLater);
}

// Asks for the required amount and not for everything: with 5 required and 8 owned, 3 are left to
// the player.
void CollectModule::OnQuestFinish() { itemContainer->TakeOwned(itemBase, Goal().RequiredAmount()); }

void CollectModule::Recount() {
  // When RecountLater calls this function, the quest or its step may have ended already.
  if (itemContainer && Goal().Step().IsCurrent()) Count(itemContainer->GetOwnedAmount(itemBase));
}

// Passes the total and not a difference, so counting twice adds nothing, and losing items passes a
// lower number.
void CollectModule::Count(int owned) { Goal().SetAmount(owned); }

void CollectModule::RecountLater() { WaitTillNextFrame::Add({this, &CollectModule::Recount}); }

namespace {

class CollectGoalBase : public GoalAsset {
 public:
  // The amount can be left out of the save, because BeginTrack counts it again from the inventory.
  bool Savable() const override { return false; }
  Locations LocationAssets() const override {
    // locationBase is optional. Without it the goal names no location.
    return locationBase ? Locations{locationBase} : Locations{};
  }
  const ItemAsset* WantedItem() const override { return itemBase.Get(); }
  Modules GetGoalModules() const override {
    Modules modules;
    modules.push_back(std::make_unique<CollectModule>(*itemBase));
    return modules;
  }

  static void Describe(engine::Description<CollectGoalBase>& d) {
    d.Base<GoalAsset>()
        .Needed("itemBase", &CollectGoalBase::itemBase)
        .Field("locationBase", &CollectGoalBase::locationBase);
  }

 protected:
  std::string ToStringLegacy(bool inProgress, int currentAmount) const override {
    // The player may own more than the goal needs, so the shown amount is limited: 8 owned of 5
    // required shows as 5.
    return DescribeAmount(itemBase->Name(), "Collected", "Collect", inProgress,
                          std::clamp(currentAmount, 0, RequiredAmount())) +
           "  " + GetLocationsText();
  }

 private:
  engine::Ref<ItemAsset> itemBase;
  engine::Ref<LocationAsset> locationBase;
};
ENGINE_CLASS(CollectGoalBase);

}  // namespace
}  // namespace game
