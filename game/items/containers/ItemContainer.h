#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Event.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/ItemSlot.h"
#include "game/items/containers/OverflowItemContainer.h"
#include "game/items/containers/SavedItemList.h"
#include "game/items/money/Wallet.h"

namespace game {

class Player;

// An expansion of a container by SlotAmount slots. A player can buy each expansion once.
struct CapacityExpansion {
  static constexpr int SlotAmount = 6;

  // Save files refer to bought expansions by this id.
  std::string Id;
  game::Price Price;
  bool Unlocked = false;
};

// A row of slots with a wallet, such as the hero's bag. Use it for everything that gives, takes,
// counts or moves items. Changes are saved automatically at the end of the frame.
class ItemContainer : public engine::Tracked {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;

  // The items, the wallet and the bought expansions are saved under one key each. Players buy the
  // expansions in the order of the list.
  ItemContainer(int baseCapacity, const std::string& saveKey, const std::string& walletSaveKey,
                const std::string& ownExtensionsSaveKey = "",
                std::vector<CapacityExpansion> ownExpansions = {});

  std::deque<ItemSlot>& Slots() { return slots; }
  game::Wallet& Wallet() { return wallet; }
  const std::string& SaveKey() const { return file.Key(); }
  game::OverflowItemContainer& OverflowItemContainer() { return overflow; }
  bool IsOverflowed() const { return overflow.HasItems(); }

  // The items in the slots. Leaves out empty slots, and items that wait in the overflow container.
  Items GetItems() const;
  // Also finds items that wait in the overflow container.
  bool Contains(const Item& item) const;
  std::vector<std::shared_ptr<ItemInstance>> FindItems(const ItemAsset& asset) const;
  template <class T>
  bool HasAnyItemOfType() const {
    for (const ItemSlot& slot : slots) {
      if (dynamic_cast<T*>(slot.Item().get())) return true;
    }
    return false;
  }
  int GetAmount(const ItemAsset& asset) const;
  // Also counts items that wait in the overflow container.
  int GetOwnedAmount(const ItemAsset& asset) const;
  // Returns the total amount of each asset in the slots. The list also contains the crystals and
  // the gold in the wallet, as amounts of CrystalItemBase and GoldItemBase.
  std::vector<std::pair<const ItemAsset*, int>> GetItemAssetsAndAmount() const;
  // Counts money in the wallet if the asset stands for a currency.
  bool HasItem(const ItemAsset& asset, int desiredAmount) const;
  bool HasItem(const ItemAssetInfo& info) const;
  // If several infos name the same asset, the container must have the sum of their amounts.
  bool HasItems(const std::vector<ItemAssetInfo>& infos) const;

  // Whether there is room for the item. Doesn't check the limitations; AddingAllowed does.
  bool CanBeAdded(const Item* item) const;
  bool AddingAllowed(const Item& item) const;
  // Returns the reason why a limitation refuses the item, as a text for the player. Empty when the
  // item is allowed.
  std::optional<std::string> WhyNotAllowed(const Item& item) const;
  // Null when all slots are taken.
  ItemSlot* FindEmptySlot();
  // Returns fewer slots when there aren't enough.
  std::vector<ItemSlot*> FindEmptySlots(std::size_t amountNeeded);
  // Returns the first stack that the item can join, or null.
  IStackable* FindItemToStackWith(const Item& item) const;

  // Adds the item to the first stack that it can join, or else puts it into an empty slot. An
  // IAutoConsumable is consumed by the current player instead. Returns false when a limitation
  // refuses the item or there is no room. If there is no room, also warns the player.
  bool TryAddItem(const std::shared_ptr<Item>& item);
  // Adds all of the items or none. Unlike TryAddItem, needs an empty slot for each item that joins
  // no stack, even for an IAutoConsumable.
  bool TryAddItems(const Items& items);
  // These functions ignore the limitations. Items for which there is no room wait in the overflow
  // container.
  void ForceAddItem(const std::shared_ptr<Item>& item);
  void ForceAddItems(const Items& items);

  void RemoveItem(const Item& item);
  // Removes this amount of an asset, beginning with the first stack. If there isn't enough, removes
  // nothing and returns false.
  bool TryRemoveItem(const ItemAsset& asset, int desiredAmount);
  bool TryRemoveItem(const ItemAssetInfo& info);
  bool TryRemoveItems(const std::vector<ItemAssetInfo>& infos);
  // Removes up to this amount, first from the slots, then from the overflow container.
  void TakeOwned(const ItemAsset& asset, int amount);
  // Removes all items of this asset, also from the overflow container.
  void RemoveAll(const ItemAsset& asset);

  // Moves the items from another container into this one, as far as there is room.
  void PutAllItemsFrom(ItemContainer& other, Items items);

  void SortByType();
  void SortByRarity();

  // Adds a rule for all slots, including those that are added later.
  void AddLimitation(const Limitation& rule);

  int MaxPossibleCapacity() const;
  // Null when all expansions are bought.
  CapacityExpansion* TryGetNextExpansion();
  bool TryBuyNextExpansion(Player& customer);
  void TryUnlockExpansions(const std::vector<std::string>& ids);

  // Raised when a slot has changed.
  engine::Event<> ChangedEvent;
  engine::Event<> ExpandedEvent;

 private:
  bool InternalAdd(const std::shared_ptr<Item>& item);
  std::vector<std::shared_ptr<ItemInstance>> FindWaiting(const ItemAsset& asset) const;
  void Take(const ItemAsset& asset, int amount);
  void OnChanged();
  Items ItemsToSave() const;
  void LoadItems();
  void LoadExtensions();
  void SaveExpansions() const;
  void OnExpanded();
  void UpdateSlots();

  int baseCapacity;
  std::string extensionsSaveKey;
  std::vector<CapacityExpansion> expansions;
  std::vector<Limitation> limitations;
  // A deque, because slots must keep their addresses when more are added.
  std::deque<ItemSlot> slots;
  game::Wallet wallet;
  game::OverflowItemContainer overflow;
  SavedItemList file;
};

}  // namespace game
