#pragma once

#include "engine/object/Authored.h"
#include "game/items/Item.h"
#include "game/items/ItemTraits.h"

namespace game {

class ItemAsset;
class ItemInstance;

// An item as older games made it: all that it is stands in its record, not only the id of an asset.
// The names of these classes and of their fields are those in the records, and never change.
class SavableItem : public Item, public engine::Authored {
 public:
  // The key of its text and of its sprite.
  std::string name;
  // From 1 on. ItemFiles knows what that means today.
  int rarity = 0;
  bool Unique = false;

  const std::string& Name() const override { return name; }
  const engine::Ref<FixedRarity>& Rarity() const override;
  const engine::Ref<FixedSubrarity>& Subrarity() const override;
  engine::Ref<engine::Sprite> Icon() const override;

  // What the record calls it.
  virtual std::string Type() const;
  // The layout of the record that it was read from; 0 for an item that was never saved.
  int Version() const { return version; }
  virtual int LastVersion() const { return 0; }
  // After its fields were read from a record: those that an older layout had otherwise are changed.
  virtual void OnAfterDeserialize();
  // After its fields were set for a new item: fills in what follows from them.
  virtual void Complete() {}

  static void Describe(engine::Description<SavableItem>& d);

 protected:
  SavableItem() = default;
  SavableItem(const SavableItem& other) = default;

  // One step for each change of the layout, in their order. Each looks at the version that was
  // read.
  virtual void UpdateObsolete() {}
  ObjectData GetObjectData() const override;

 private:
  void SetVersion(int saved) { version = saved; }

  int version = 0;
};

// Has become another item since. Its lock and its values stay behind.
class IUpdatableLegacyItem {
 public:
  virtual ~IUpdatableLegacyItem() = default;
  // Null when this one stays what it is.
  virtual std::shared_ptr<ItemInstance> TryGetNewItemVersion() const = 0;
};

// Gives each kind its copy. Kinds whose records have no fields of their own need nothing else.
template <class Own, class Base = SavableItem>
class SavableKind : public Base {
 public:
  using Base::Base;

  std::shared_ptr<Item> Clone() const override {
    return std::make_shared<Own>(static_cast<const Own&>(*this));
  }

  static void Describe(engine::Description<Own>& d) { d.template Base<Base>(); }
};

// Several of these lie in one slot.
class SavableStack : public SavableItem, public IStackable {
 public:
  int Amount() const override { return amount; }
  void SetAmount(int value) override;
  bool CanStackWith(const Item& other) const override;

  static void Describe(engine::Description<SavableStack>& d);

 protected:
  int amount = 1;
};

// So many of an asset; null when it isn't there.
std::shared_ptr<ItemInstance> MakeNewItem(const ItemAsset* asset, int amount);

// What grows fourfold with each rarity, as most old prices did.
double FourfoldByRarity(int rarity, double ofFirst);

}  // namespace game
