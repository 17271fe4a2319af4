/*
 * Keeps items in slots, money in a wallet, and items that found no room in an overflow container.
 * Additions look for a stack to join before they use an empty slot; removals by asset go through
 * the stacks in slot order. Each slot reports its changes to OnChanged, which marks the save file,
 * lets waiting items try again and raises ChangedEvent. A change that touches only the overflow
 * container doesn't take this path, so the methods that make one mark the file themselves.
 */
#include "game/items/containers/ItemContainer.h"

#include <algorithm>
#include <numeric>

#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/ItemSorting.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/money/CurrencyItem.h"

namespace game {
namespace {

// The saved ids of the bought expansions.
struct ItemContainerData {
  std::vector<std::string> eIds;

  static void Describe(engine::Description<ItemContainerData>& d) {
    d.Field("eIds", &ItemContainerData::eIds);
  }
};

void WarnThatItIsFull() { GlobalEvents::CallWarning(Localize("InventoryIsFull")); }

// Join needs the amount of "from", so it is set to 0 only afterwards. A stack that is used up this
// way leaves its slot by itself.
void Merge(IStackable& from, IStackable& to) {
  to.Join(from);
  from.SetAmount(0);
}

}  // namespace

// The two callbacks and the slots' events hold the address of this container, so it must stay
// where it is.
ItemContainer::ItemContainer(int ownBaseCapacity, const std::string& saveKey,
                             const std::string& walletSaveKey,
                             const std::string& ownExtensionsSaveKey,
                             std::vector<CapacityExpansion> ownExpansions)
    : baseCapacity(ownBaseCapacity),
      extensionsSaveKey(ownExtensionsSaveKey),
      expansions(std::move(ownExpansions)),
      wallet(walletSaveKey),
      overflow([this](const std::shared_ptr<Item>& item) { return InternalAdd(item); }),
      file(saveKey, [this] { return ItemsToSave(); }) {
  // The order matters: the unlocked expansions decide how many slots UpdateSlots makes, and
  // LoadItems sends whatever lies beyond the last slot to the overflow container.
  LoadExtensions();
  UpdateSlots();
  LoadItems();
}

ItemContainer::Items ItemContainer::GetItems() const {
  Items items = ItemSlot::GetItems(slots);
  RemoveNulls(items);
  return items;
}

bool ItemContainer::Contains(const Item& item) const {
  return overflow.Contains(item) ||
         TryFind(slots, [&item](const ItemSlot& slot) { return slot.Item().get() == &item; });
}

std::vector<std::shared_ptr<ItemInstance>> ItemContainer::FindItems(const ItemAsset& asset) const {
  std::vector<std::shared_ptr<ItemInstance>> found;
  for (const ItemSlot& slot : slots) {
    auto item = std::dynamic_pointer_cast<ItemInstance>(slot.Item());
    // Assets are compared by address, not by content. The cast gives null for empty slots and for
    // items that aren't an ItemInstance; both are skipped.
    if (item && &item->ItemAsset() == &asset) found.push_back(item);
  }
  return found;
}

int ItemContainer::GetAmount(const ItemAsset& asset) const {
  return GetTotalAmount(FindItems(asset));
}

// Returns a separate list, so callers can remove items from the overflow container while they loop
// over it.
std::vector<std::shared_ptr<ItemInstance>> ItemContainer::FindWaiting(
    const ItemAsset& asset) const {
  std::vector<std::shared_ptr<ItemInstance>> found;
  for (const auto& each : overflow.Items()) {
    auto item = std::dynamic_pointer_cast<ItemInstance>(each);
    if (item && &item->ItemAsset() == &asset) found.push_back(item);
  }
  return found;
}

int ItemContainer::GetOwnedAmount(const ItemAsset& asset) const {
  return GetAmount(asset) + GetTotalAmount(FindWaiting(asset));
}

std::vector<std::pair<const ItemAsset*, int>> ItemContainer::GetItemAssetsAndAmount() const {
  std::vector<std::pair<const ItemAsset*, int>> counts;
  for (const ItemSlot& slot : slots) {
    auto* item = dynamic_cast<const ItemInstance*>(slot.Item().get());
    if (!item) continue;
    const ItemAsset* asset = &item->ItemAsset();
    bool isKnown = TryFind(counts, [asset](const auto& count) { return count.first == asset; });
    // GetAmount already adds up all stacks of the asset, so later stacks are skipped. Stacks of 5
    // and 3 give one entry of 8.
    if (!isKnown) counts.emplace_back(asset, GetAmount(*asset));
  }
  const ItemFiles& files = *ItemFiles::Instance();
  counts.emplace_back(files.CrystalItemBase.Get(), wallet.Crystals());
  counts.emplace_back(files.GoldItemBase.Get(), wallet.Gold());
  return counts;
}

bool ItemContainer::HasItem(const ItemAsset& asset, int desiredAmount) const {
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(&asset)) {
    return wallet.HasCurrency(money->CurrencyType(), desiredAmount);
  }
  return GetAmount(asset) >= desiredAmount;
}

bool ItemContainer::HasItem(const ItemAssetInfo& info) const { return HasItems({info}); }

// Adds up the amounts per asset before comparing. Two infos that ask for 3 each need 6; checked
// one by one, they would both pass with only 4 in the slots.
bool ItemContainer::HasItems(const std::vector<ItemAssetInfo>& infos) const {
  return std::ranges::all_of(FlattenItemAssetsInfo(infos), [this](const auto& total) {
    return HasItem(*total.first, total.second);
  });
}

bool ItemContainer::CanBeAdded(const Item* item) const {
  if (!item) return false;
  return dynamic_cast<const IAutoConsumable*>(item) || FindItemToStackWith(*item) ||
         std::ranges::any_of(slots, &ItemSlot::IsEmpty);
}

std::optional<std::string> ItemContainer::WhyNotAllowed(const Item& item) const {
  for (const Limitation& allows : limitations) {
    std::string whyFalse;
    if (!allows(item, whyFalse)) return whyFalse;
  }
  return std::nullopt;
}

bool ItemContainer::AddingAllowed(const Item& item) const { return !WhyNotAllowed(item); }

ItemSlot* ItemContainer::FindEmptySlot() {
  return TryFind(slots, [](const ItemSlot& slot) { return slot.IsEmpty(); });
}

std::vector<ItemSlot*> ItemContainer::FindEmptySlots(std::size_t amountNeeded) {
  std::vector<ItemSlot*> found;
  for (ItemSlot& slot : slots) {
    if (found.size() == amountNeeded) break;
    if (slot.IsEmpty()) found.push_back(&slot);
  }
  return found;
}

IStackable* ItemContainer::FindItemToStackWith(const Item& item) const {
  if (!dynamic_cast<const IStackable*>(&item)) return nullptr;
  for (const ItemSlot& slot : slots) {
    auto* stack = dynamic_cast<IStackable*>(slot.Item().get());
    if (stack && stack->CanStackWith(item)) return stack;
  }
  return nullptr;
}

// Returns false only when there is no room. The item must not be null. Checks no limitations and
// shows no warning, so that forced additions and the overflow container can use it too.
bool ItemContainer::InternalAdd(const std::shared_ptr<Item>& item) {
  // An item that is already in a slot counts as added. Otherwise it could be put into a second
  // slot.
  bool isHere = TryFind(slots, [&item](const ItemSlot& slot) { return slot.Item() == item; });
  if (isHere) return true;
  auto* consumable = dynamic_cast<IAutoConsumable*>(item.get());
  // Without a current player nobody can consume the item, so it is stored like any other.
  if (consumable && Player::Current()) {
    consumable->Consume(*Player::Current());
    return true;
  }
  if (IStackable* like = FindItemToStackWith(*item)) {
    like->Join(dynamic_cast<IStackable&>(*item));
    return true;
  }
  ItemSlot* slot = FindEmptySlot();
  if (slot) slot->SetItem(item);
  return slot;
}

bool ItemContainer::TryAddItem(const std::shared_ptr<Item>& item) {
  if (!item || !AddingAllowed(*item)) return false;
  if (!InternalAdd(item)) {
    WarnThatItIsFull();
    return false;
  }
  return true;
}

void ItemContainer::ForceAddItem(const std::shared_ptr<Item>& item) {
  // The null check is here because ForceAddItems expects a list without nulls.
  if (item) ForceAddItems({item});
}

void ItemContainer::ForceAddItems(const Items& items) {
  if (items.empty()) return;
  for (const auto& item : items) {
    if (InternalAdd(item)) continue;
    overflow.AddItem(item);
    // An item that goes to the overflow container changes no slot, so OnChanged doesn't mark the
    // file for it.
    file.SetDirty();
  }
}

// Plans first and changes things only after all checks have passed, which is what makes it all or
// nothing. The list must not contain nulls. A refused item returns false without a warning; a lack
// of room warns the player.
bool ItemContainer::TryAddItems(const Items& items) {
  for (const auto& item : items) {
    if (!AddingAllowed(*item)) return false;
  }
  std::vector<std::pair<IStackable*, IStackable*>> merges;
  Items rest;
  for (const auto& item : items) {
    // Looks only at stacks that are in the slots now. Two new stacks of an asset that isn't here
    // yet therefore need two empty slots, even if they could join each other.
    if (IStackable* like = FindItemToStackWith(*item)) {
      merges.emplace_back(dynamic_cast<IStackable*>(item.get()), like);
    } else {
      rest.push_back(item);
    }
  }
  auto empty = FindEmptySlots(rest.size());
  if (empty.size() < rest.size()) {
    WarnThatItIsFull();
    return false;
  }
  for (std::size_t i = 0; i < rest.size(); ++i) {
    auto* consumable = dynamic_cast<IAutoConsumable*>(rest[i].get());
    if (consumable && Player::Current()) {
      consumable->Consume(*Player::Current());
    } else {
      empty[i]->SetItem(rest[i]);
    }
  }
  for (auto [from, to] : merges) Merge(*from, *to);
  return true;
}

void ItemContainer::RemoveItem(const Item& item) {
  for (ItemSlot& slot : slots) {
    if (slot.Item().get() == &item) slot.RemoveItem();
  }
}

// The container must hold at least this amount.
void ItemContainer::Take(const ItemAsset& asset, int amount) {
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(&asset)) {
    wallet.TryRemoveCurrency(money->CurrencyType(), amount);
    return;
  }
  // FindItems returns its own list of shared pointers, so a stack that reaches 0 and leaves its
  // slot doesn't disturb the loop. Taking 7 from stacks of 5 and 8 empties the first and leaves 6
  // in the second.
  for (const auto& item : FindItems(asset)) {
    if (amount <= 0) break;
    int taken = std::min(amount, item->Amount());
    item->SetAmount(item->Amount() - taken);
    amount -= taken;
  }
}

bool ItemContainer::TryRemoveItem(const ItemAsset& asset, int desiredAmount) {
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(&asset)) {
    return wallet.TryRemoveCurrency(money->CurrencyType(), desiredAmount);
  }
  // Take simply stops when the stacks run out, so the amount has to be checked before anything is
  // removed.
  if (!HasItem(asset, desiredAmount)) return false;
  Take(asset, desiredAmount);
  return true;
}

bool ItemContainer::TryRemoveItem(const ItemAssetInfo& info) {
  return info.Asset() && TryRemoveItem(*info.Asset(), info.Amount());
}

bool ItemContainer::TryRemoveItems(const std::vector<ItemAssetInfo>& infos) {
  if (!HasItems(infos)) return false;
  for (const auto& [asset, amount] : FlattenItemAssetsInfo(infos)) Take(*asset, amount);
  return true;
}

// Taking 10 with 6 in the slots and stacks of 3 and 5 waiting uses the 6, removes the stack of 3
// and leaves 4 of the last one. Once the amount is 0, further stacks stay as they are.
void ItemContainer::TakeOwned(const ItemAsset& asset, int amount) {
  const int here = std::min(amount, GetAmount(asset));
  Take(asset, here);
  amount -= here;
  for (const auto& item : FindWaiting(asset)) {
    const int taken = std::min(amount, item->Amount());
    amount -= taken;
    if (taken == item->Amount()) {
      overflow.RemoveItem(*item);
    } else if (taken > 0) {
      item->SetAmount(item->Amount() - taken);
      overflow.ChangedEvent();
    }
  }
  file.SetDirty();
}

void ItemContainer::RemoveAll(const ItemAsset& asset) {
  // Waiting items go first. Each slot that becomes empty below makes OnChanged release waiting
  // items, and one of this asset could otherwise move into the slots.
  for (const auto& item : FindWaiting(asset)) overflow.RemoveItem(*item);
  for (const auto& item : FindItems(asset)) item->Destroy();
  file.SetDirty();
}

void ItemContainer::PutAllItemsFrom(ItemContainer& other, Items items) {
  std::erase_if(items, [&](const std::shared_ptr<Item>& item) {
    // Contains also finds items in the overflow container, so the slot is checked as well: only
    // items that lie in a slot of the other container are moved.
    if (!item->Slot() || !other.Contains(*item)) return true;
    auto whyNot = WhyNotAllowed(*item);
    if (whyNot) GlobalEvents::CallWarning(*whyNot);
    return whyNot.has_value();
  });
  // Merging comes before the search for empty slots, so items that join a stack don't use up room.
  std::erase_if(items, [this](const std::shared_ptr<Item>& item) {
    IStackable* like = FindItemToStackWith(*item);
    if (like) Merge(dynamic_cast<IStackable&>(*item), *like);
    return like != nullptr;
  });
  auto empty = FindEmptySlots(items.size());
  if (empty.size() < items.size()) GlobalEvents::CallWarning(Localize("NoRoomForAll"));
  // Moves as many items as there are empty slots. With 8 items and 5 slots, the first 5 move and
  // the last 3 stay in the other container.
  for (std::size_t i = 0; i < empty.size(); ++i) {
    // Removing first keeps the item from being in two slots when the events are raised. The list
    // keeps it alive in between.
    other.RemoveItem(*items[i]);
    empty[i]->SetItem(items[i]);
  }
}

void ItemContainer::SortByType() {
  // The list has a null for each empty slot, unlike the one from the member GetItems, so the
  // sorting function receives nulls too.
  ItemSlot::SetItems(slots, game::SortByType(ItemSlot::GetItems(slots)));
}

void ItemContainer::SortByRarity() {
  ItemSlot::SetItems(slots, game::SortByRarity(ItemSlot::GetItems(slots)));
}

void ItemContainer::AddLimitation(const Limitation& rule) {
  // The container keeps its own copy for WhyNotAllowed and for slots that UpdateSlots adds later.
  // Items that are already in the slots stay, even if the rule refuses them.
  limitations.push_back(rule);
  for (ItemSlot& slot : slots) slot.AddLimitation(rule);
}

int ItemContainer::MaxPossibleCapacity() const {
  return baseCapacity + CapacityExpansion::SlotAmount * static_cast<int>(expansions.size());
}

CapacityExpansion* ItemContainer::TryGetNextExpansion() {
  return TryFind(expansions, [](const CapacityExpansion& each) { return !each.Unlocked; });
}

bool ItemContainer::TryBuyNextExpansion(Player& customer) {
  CapacityExpansion* next = TryGetNextExpansion();
  // Payment is the last condition, so nothing is paid when no expansion is left. The money comes
  // from the customer's wallet, which needn't be the wallet of this container.
  if (!next || !PlayerItems::Of(customer).Wallet().TryPay(next->Price)) return false;
  next->Unlocked = true;
  OnExpanded();
  return true;
}

// Unlocks without payment and in any order. Unknown ids and expansions that are already unlocked
// are ignored, and listeners are told once for all new ones.
void ItemContainer::TryUnlockExpansions(const std::vector<std::string>& ids) {
  bool any = false;
  for (CapacityExpansion& expansion : expansions) {
    if (expansion.Unlocked || !game::Contains(ids, expansion.Id)) continue;
    expansion.Unlocked = any = true;
  }
  if (any) OnExpanded();
}

void ItemContainer::OnExpanded() {
  SaveExpansions();
  // The new slots must exist before the events are raised. OnChanged comes last and lets waiting
  // items move into them.
  UpdateSlots();
  ExpandedEvent();
  OnChanged();
}

void ItemContainer::LoadExtensions() {
  if (expansions.empty() || extensionsSaveKey.empty()) return;
  auto bought = LoadObject<ItemContainerData>(extensionsSaveKey);
  for (CapacityExpansion& expansion : expansions) {
    // Overwrites the flags in both directions: an expansion whose id wasn't saved becomes locked.
    // Without a save key, the flags from the constructor stay.
    expansion.Unlocked = game::Contains(bought.eIds, expansion.Id);
  }
}

void ItemContainer::SaveExpansions() const {
  if (expansions.empty() || extensionsSaveKey.empty()) return;
  ItemContainerData bought;
  for (const CapacityExpansion& expansion : expansions) {
    if (expansion.Unlocked) bought.eIds.push_back(expansion.Id);
  }
  SaveObject(extensionsSaveKey, bought);
}

void ItemContainer::UpdateSlots() {
  auto unlocked = std::ranges::count_if(expansions, &CapacityExpansion::Unlocked);
  auto capacity = static_cast<std::size_t>(baseCapacity + CapacityExpansion::SlotAmount * unlocked);
  // Only adds slots, never removes any. A base of 20 with two unlocked expansions gives 20 + 6 * 2
  // = 32 slots.
  while (slots.size() < capacity) {
    ItemSlot& slot = slots.emplace_back();
    for (const Limitation& rule : limitations) slot.AddLimitation(rule);
    slot.Changed.Add(this, &ItemContainer::OnChanged);
  }
}

void ItemContainer::OnChanged() {
  file.SetDirty();
  overflow.TryReleaseDelayed();
  ChangedEvent();
}

void ItemContainer::LoadItems() {
  Items items = file.Load();
  for (std::size_t i = 0; i < items.size(); ++i) {
    if (!items[i]) continue;
    // The position in the saved list is the slot number, and nulls keep empty slots empty. With 20
    // slots, entries 20 and up wait. The overflow container gets its first item only after the
    // slots are filled, so no waiting item can take a slot whose own item is still to come.
    if (i < slots.size()) {
      slots[i].SetItem(items[i]);
    } else {
      overflow.AddItem(items[i]);
    }
  }
  // Filling the slots has marked the file through OnChanged, although nothing differs from the
  // save yet. The release comes after this, so that items it moves into slots mark the file again.
  file.SetDirty(false);
  if (IsOverflowed()) overflow.TryReleaseDelayed();
}

ItemContainer::Items ItemContainer::ItemsToSave() const {
  // The slots come first, with a null for each empty one, because LoadItems finds the slot of an
  // item by its position.
  return game::Merge(ItemSlot::GetItems(slots), overflow.Items());
}

}  // namespace game
