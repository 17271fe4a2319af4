// Sockets of equipment, for gems and runes.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/items/ItemData.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/IDescriptable.h"

namespace game {

class EquipmentType;
struct FixedStatModifier;

// Locked: the socket doesn't exist yet, but can be added.
ENGINE_ENUM(ItemSocketStatus, int, Locked, Empty, Full);

class ItemSocketContainer;

// Holds one gem or rune, or none.
class ItemSocket : public engine::Tracked {
 public:
  explicit ItemSocket(const ItemSocketContainer& container) : home(&container) {}

  const std::shared_ptr<ItemInstance>& InsertedItem() const { return insertedItem; }
  ItemSocketStatus Status() const {
    return insertedItem ? ItemSocketStatus::Full : ItemSocketStatus::Empty;
  }
  // Returns false when the socket isn't empty, or its container doesn't accept the item.
  bool TryInsertItem(std::shared_ptr<ItemInstance> item);
  void ForceInsertItem(std::shared_ptr<ItemInstance> item);
  // Returns the item that was in the socket, or null.
  std::shared_ptr<ItemInstance> TryExtractItem();
  // In gold.
  int GetExtractPrice() const;

  engine::Event<> Changed;
  // The record of an item that this version of the game doesn't know. It is saved again, so that a
  // newer version can restore the item.
  DefaultStackableData UnknownItem;

 private:
  engine::Ref<const ItemSocketContainer> home;
  std::shared_ptr<ItemInstance> insertedItem;
};

// Holds all sockets of one kind that an item has. Players buy additional sockets one by one.
// TryAddSocket doesn't take the price: the caller does that first.
class ItemSocketContainer : public engine::Tracked, public IItemComponent {
 public:
  // Returns the price of a new socket. The parameter is the number of sockets including the new
  // one.
  using SocketPriceFunc = std::function<int(int)>;

  ItemSocketContainer(const EquipmentType& type, int maxAmount, SocketPriceFunc price,
                      std::function<bool()> requirement = {});

  std::deque<ItemSocket>& Sockets() { return sockets; }
  const std::deque<ItemSocket>& Sockets() const { return sockets; }
  int MaxSocketAmount() const { return maxSocketAmount; }
  bool CanAddSocket() const;
  int GetNextSocketPrice() const { return priceFunc(static_cast<int>(sockets.size()) + 1); }
  bool TryAddSocket();
  bool ContainsBoundItems() const;
  // Whether the item belongs into sockets of this kind, and fits this type of equipment.
  bool Accepts(const ItemInstance& item) const;

  engine::Event<> ChangedEvent;

 protected:
  ItemSocket& AddSocket();
  // Puts in the item from a saved record. If this container can't take the item, keeps its record
  // in the socket.
  void Restore(ItemSocket& socket, const DefaultStackableData& data) const;
  virtual bool Takes(const ItemInstance& item) const = 0;

 private:
  void CallChanged() { ChangedEvent(); }

  engine::Ref<const EquipmentType> equipmentType;
  int maxSocketAmount;
  SocketPriceFunc priceFunc;
  std::function<bool()> additionalAddingRequirement;
  std::deque<ItemSocket> sockets;
};

struct GemSlotData {
  bool unlocked = false;
  DefaultStackableData gemItemData;

  static void Describe(engine::Description<GemSlotData>& d);
};

class GemContainer : public ItemSocketContainer {
 public:
  GemContainer(const EquipmentType& type, SocketPriceFunc price)
      : ItemSocketContainer(type, 3, std::move(price)) {}

  // Returns the modifiers of all gems, in the order of the sockets.
  std::vector<FixedStatModifier> GetStatModifiers() const;
  float GetGearScore() const;
  // Only for armour from older versions of the game. For all other equipment, EquipmentItemStats
  // describes the gems.
  std::string GetDescription() const;

  std::vector<GemSlotData> GetData() const;
  void SetData(const std::vector<GemSlotData>& records);

 protected:
  bool Takes(const ItemInstance& item) const override;
};

struct ItemSocketData {
  DefaultStackableData itemData;

  static void Describe(engine::Description<ItemSocketData>& d);
};

class RuneContainer : public ItemSocketContainer, public IDescriptable {
 public:
  RuneContainer(const EquipmentType& type, SocketPriceFunc price, std::function<bool()> requirement)
      : ItemSocketContainer(type, 1, std::move(price), std::move(requirement)) {}

  PassiveSkillsHolder::List GetPassiveSkills() const;
  std::string GetDescription() const override;

  std::vector<ItemSocketData> GetData() const;
  void SetData(const std::vector<ItemSocketData>& records);

 protected:
  bool Takes(const ItemInstance& item) const override;
};

// Returns a line for the description of a piece of equipment: the name of an inserted item in the
// colour of its rarity.
std::string DescribeInserted(const ItemInstance& item);

}  // namespace game
