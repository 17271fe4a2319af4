/*
 * Sells the decorations of a location and keeps track of which ones are bought. Initialize
 * collects the entries from the child objects and sets each one's flag from the saved list, so it
 * has to run before a purchase can succeed. TryUnlock then takes a purchase through its checks,
 * the payment, the rewards, the unlocking, the saving and a short camera view. The flags inside
 * the entries are the state that these steps share: Available reads those of other entries, and
 * Save builds the new list from them.
 */
#include "game/world/decorations/LocationDecorations.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SavedRecords.h"
#include "game/items/ClassMethods.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

ENGINE_CLASS(DecorationEntry);
ENGINE_CLASS(LocationDecorations);

void DecorationEntry::Describe(engine::Description<DecorationEntry>& d) {
  d.Needed("id", &DecorationEntry::id)
      .Field("price", &DecorationEntry::price)
      .Field("rewards", &DecorationEntry::rewards)
      .Field("requiredEntries", &DecorationEntry::requiredEntries)
      .Field("cameraTeleportPoint", &DecorationEntry::cameraTeleportPoint)
      .Field("InitLockedEvent", &DecorationEntry::InitLockedEvent)
      .Field("InitUnlockedEvent", &DecorationEntry::InitUnlockedEvent)
      .Field("UnlockedEvent", &DecorationEntry::UnlockedEvent);
}

std::string DecorationEntry::Name() const { return Object().name; }

bool DecorationEntry::Available() const {
  // Without required entries this is true at once, because all_of accepts an empty list.
  return std::ranges::all_of(requiredEntries, [](const auto& each) { return each->Unlocked(); });
}

std::vector<ItemAssetInfo> DecorationEntry::GetFilteredRewards(const Player& player) const {
  return ClassMethods::Filter(player.Class(), rewards);
}

void DecorationEntry::Initialize(bool isUnlocked) {
  // Loading fires one of the two Init events, while a purchase fires UnlockedEvent in Unlock.
  // Content can therefore react differently to a decoration that was already there and to one just
  // bought.
  unlocked = isUnlocked;
  (unlocked ? InitUnlockedEvent : InitLockedEvent)();
}

void DecorationEntry::Unlock() {
  unlocked = true;
  UnlockedEvent();
}

void LocationDecorations::Describe(engine::Description<LocationDecorations>& d) {
  d.Field("id", &LocationDecorations::id)
      .Field("name", &LocationDecorations::name)
      .NamesText()
      .Needed("cameraPoint", &LocationDecorations::cameraPoint)
      .Field("viewDuration", &LocationDecorations::viewDuration);
}

void LocationDecorations::Initialize(Location&) {
  savePath = CharacterKey(Player::Current()->Id(), "christmas_decorations");
  entries = Object().GetAllInChildren<DecorationEntry>();
  const auto unlocked = LoadList<int>(savePath);
  for (DecorationEntry* each : entries) {
    each->Initialize(std::ranges::find(unlocked, each->Id()) != unlocked.end());
  }
}

std::vector<IDecorationEntry*> LocationDecorations::DecorationEntries() const {
  return {entries.begin(), entries.end()};
}

bool LocationDecorations::TryUnlock(IDecorationEntry& wanted, Player& player) {
  // The cast gives null for another implementation of the interface. Null isn't among the entries,
  // so such an object takes the same exit as an entry of another location.
  const auto found = std::ranges::find(entries, dynamic_cast<DecorationEntry*>(&wanted));
  if (found == entries.end()) {
    // The entry belongs to another location.
    GlobalEvents::CallLog("0");
    return false;
  }
  DecorationEntry& entry = **found;
  if (!entry.Available()) {
    // Other decorations have to be bought first.
    GlobalEvents::CallLog("1");
    return false;
  }
  ItemContainer& bag = PlayerItems::Of(player).Inventory();
  // Payment is the last step that can refuse, so rewards are given only after the price was taken.
  if (!bag.TryRemoveItems(entry.Price())) {
    GlobalEvents::CallWarning(Localize("NoMoney"));
    return false;
  }
  const auto rewards = entry.GetFilteredRewards(player);
  ItemContainer::Items given;
  for (const ItemAssetInfo& each : rewards) given.push_back(each.GetItemInstance());
  bag.ForceAddItems(given);
  for (const ItemAssetInfo& each : rewards) {
    GlobalEvents::CallItemPickedUp(*each.GetItemInstance(), Object().Position());
  }
  // Must come before Save, which collects only entries whose flag is set.
  entry.Unlock();
  Save();
  // An older view that kept running would switch the camera point off too early. With 4 seconds
  // per view and a second purchase after 3, the new view would end after 1 second.
  introduction.Stop();
  introduction = StartRoutine(Introduce(entry.CameraTeleportPoint()));
  return true;
}

// Saves the ids of the decorations that were bought. All locations share one saved list. So this
// function also copies the ids of decorations in other locations from the old list.
void LocationDecorations::Save() const {
  std::vector<int> ids;
  for (const DecorationEntry* each : entries) {
    if (each->Unlocked()) ids.push_back(each->Id());
  }
  // Example: entries 1, 2 and 3 are here, 1 and 3 are bought, and the old list is 1, 7. The loop
  // above gives 1, 3; this one skips 1 and adds 7, so no id is doubled.
  for (int saved : LoadList<int>(savePath)) {
    if (std::ranges::find(entries, saved, &DecorationEntry::Id) == entries.end()) {
      ids.push_back(saved);
    }
  }
  SaveList(savePath, ids);
}

engine::Routine LocationDecorations::Introduce(engine::Ref<engine::SceneObject> from) {
  if (!from) co_return;
  cameraPoint->SetPosition(from->Position());
  cameraPoint->SetActive(true);
  co_yield engine::Seconds{static_cast<double>(viewDuration)};
  cameraPoint->SetActive(false);
}

}  // namespace game
