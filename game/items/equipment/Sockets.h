// Places in equipment for gems and runes.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "game/items/ItemData.h"
#include "game/items/equipment/EquipmentSet.h"

namespace game {

class EquipmentType;
struct FixedStatModifier;

// What can be put into a socket.
class ISocketable {
 public:
  virtual ~ISocketable() = default;
  virtual bool SupportsEquipmentType(const EquipmentType& type) const = 0;
};

// A locked one is a place where a socket can still be made.
ENGINE_ENUM(ItemSocketStatus, int, Locked, Empty, Full);

class ItemSocketContainer;

class ItemSocket : public engine::Tracked {
 public:
  explicit ItemSocket(const ItemSocketContainer& container) : home(&container) {}

  const std::shared_ptr<ItemInstance>& InsertedItem() const { return insertedItem; }
  ItemSocketStatus Status() const {
    return insertedItem ? ItemSocketStatus::Full : ItemSocketStatus::Empty;
  }
  // Whether it is of the socket's kind, and fits into this equipment. Only an empty socket takes
  // anything.
  bool TryInsertItem(std::shared_ptr<ItemInstance> item);
  void ForceInsertItem(std::shared_ptr<ItemInstance> item);
  // Null when it was empty.
  std::shared_ptr<ItemInstance> TryExtractItem();
  // In gold.
  int GetExtractPrice() const;

  engine::Event<> Changed;
  // The record of something that this game doesn't know. It is kept for one that does.
  DefaultStackableData UnknownItem;

 private:
  engine::Ref<const ItemSocketContainer> home;
  std::shared_ptr<ItemInstance> insertedItem;
};

// The sockets of one kind in one item. New ones are made one by one, for a price that whoever makes
// them takes first.
class ItemSocketContainer : public engine::Tracked, public IItemComponent {
 public:
  // Of the next socket, when there will be so many then.
  using SocketPriceFunc = std::function<int(int)>;

  ItemSocketContainer(const EquipmentType& type, int most, SocketPriceFunc price,
                      std::function<bool()> requirement = {});

  std::deque<ItemSocket>& Sockets() { return sockets; }
  const std::deque<ItemSocket>& Sockets() const { return sockets; }
  int MaxSocketAmount() const { return maxSocketAmount; }
  bool CanAddSocket() const;
  int GetNextSocketPrice() const { return priceFunc(static_cast<int>(sockets.size()) + 1); }
  bool TryAddSocket();
  bool ContainsBoundItems() const;
  // Whether such a thing belongs into these sockets.
  bool Accepts(const ItemInstance& item) const;

  engine::Event<> ChangedEvent;

 protected:
  ItemSocket& AddSocket();
  // One from its record, if it is of the kind that this container takes.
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

  // Of all gems, in their order.
  std::vector<FixedStatModifier> GetStatModifiers() const;
  float GetGearScore() const;
  // For older armour: the stats of today's equipment show them.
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

  EquipmentSet::Passives GetPassiveSkills() const;
  std::string GetDescription() const override;

  std::vector<ItemSocketData> GetData() const;
  void SetData(const std::vector<ItemSocketData>& records);

 protected:
  bool Takes(const ItemInstance& item) const override;
};

// The name of what was put into an item, in the colour of its rarity.
std::string DescribeInserted(const ItemInstance& item);

}  // namespace game
