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

// More slots for a container, to be bought once.
struct CapacityExpansion {
  static constexpr int SlotAmount = 6;

  // Under which it is saved as bought.
  std::string Id;
  game::Price Price;
  bool Unlocked = false;
};

// A row of slots with a wallet, such as the player's bag. Everybody who gives, takes, counts or
// moves items does it here. Nobody needs to save: that happens at the end of the frame.
class ItemContainer : public engine::Tracked {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;

  // The keys of its items, of its wallet, and of what was bought. The expansions are offered in
  // their order.
  ItemContainer(int baseCapacity, const std::string& saveKey, const std::string& walletSaveKey,
                const std::string& ownExtensionsSaveKey = "",
                std::vector<CapacityExpansion> ownExpansions = {});

  std::deque<ItemSlot>& Slots() { return slots; }
  game::Wallet& Wallet() { return wallet; }
  const std::string& SaveKey() const { return file.Key(); }
  game::OverflowItemContainer& OverflowItemContainer() { return overflow; }
  bool IsOverflowed() const { return overflow.HasItems(); }

  // Those in the slots, without empty places.
  Items GetItems() const;
  // Also among those that wait for room.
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
  // Together with those that wait for room.
  int GetOwnedAmount(const ItemAsset& asset) const;
  // Each asset with how many there are, and the money as the items that stand for it.
  std::vector<std::pair<const ItemAsset*, int>> GetItemAssetsAndAmount() const;
  // Currencies are counted in the wallet.
  bool HasItem(const ItemAsset& asset, int desiredAmount) const;
  bool HasItem(const ItemAssetInfo& info) const;
  // Several infos of one asset count together.
  bool HasItems(const std::vector<ItemAssetInfo>& infos) const;

  // Whether there is room for it. The rules are another question.
  bool CanBeAdded(const Item* item) const;
  bool AddingAllowed(const Item& item) const;
  // Why the rules refuse it; nothing when they don't.
  std::optional<std::string> WhyNotAllowed(const Item& item) const;
  // Null when all are taken.
  ItemSlot* FindEmptySlot();
  // As many as are there, up to so many.
  std::vector<ItemSlot*> FindEmptySlots(std::size_t amountNeeded);
  // The first stack that it would join; null when there is none.
  IStackable* FindItemToStackWith(const Item& item) const;

  // What stacks joins the first like stack, and what the player consumes at once never gets in.
  // False when the rules refuse it, or with a warning when there is no room.
  bool TryAddItem(const std::shared_ptr<Item>& item);
  // All of them or none.
  bool TryAddItems(const Items& items);
  // Never refused: what finds no room waits for some.
  void ForceAddItem(const std::shared_ptr<Item>& item);
  void ForceAddItems(const Items& items);

  void RemoveItem(const Item& item);
  // So many of an asset, from the first stacks on. False, and nothing taken, when there aren't
  // enough.
  bool TryRemoveItem(const ItemAsset& asset, int desiredAmount);
  bool TryRemoveItem(const ItemAssetInfo& info);
  bool TryRemoveItems(const std::vector<ItemAssetInfo>& infos);
  // The same, then from those that wait for room. As many as there are.
  void TakeOwned(const ItemAsset& asset, int amount);
  // However many there are, also among those that wait for room.
  void RemoveAll(const ItemAsset& asset);

  // Takes over as many as there is room for.
  void PutAllItemsFrom(ItemContainer& other, Items items);

  void SortByType();
  void SortByRarity();

  // For all its slots.
  void AddLimitation(const Limitation& rule);

  int MaxPossibleCapacity() const;
  // Null when everything is bought.
  CapacityExpansion* TryGetNextExpansion();
  bool TryBuyNextExpansion(Player& customer);
  void TryUnlockExpansions(const std::vector<std::string>& ids);

  // A slot has changed.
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
  std::deque<ItemSlot> slots;  // they stay where they are when more are added
  game::Wallet wallet;
  game::OverflowItemContainer overflow;
  SavedItemList file;
};

}  // namespace game
