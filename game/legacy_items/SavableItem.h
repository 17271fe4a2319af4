#pragma once

#include "engine/object/Authored.h"
#include "game/items/Item.h"
#include "game/items/ItemTraits.h"

namespace game {

class ItemAsset;
class ItemInstance;

// Base class of items from old versions of the game. Their records in save files contain all of
// their values. The record of a newer item (ItemInstance) refers to an asset by its id instead. The
// names of these classes and of their fields appear in saved records, so never rename them.
class SavableItem : public Item, public engine::Authored {
 public:
  // The name of the sprite, and the localization key.
  std::string name;
  // From 1 upwards. ItemFiles has a FixedRarity for each of these numbers.
  int rarity = 0;
  bool Unique = false;

  const std::string& Name() const override { return name; }
  const engine::Ref<FixedRarity>& Rarity() const override;
  const engine::Ref<FixedSubrarity>& Subrarity() const override;
  engine::Ref<engine::Sprite> Icon() const override;

  // The name of the item's type in the saved record.
  virtual std::string Type() const;
  // The layout version of the record from which the item was read. 0 if it was never saved.
  int Version() const { return version; }
  virtual int LastVersion() const { return 0; }
  // Called when the fields have been read from a record. Converts them if the record has an older
  // layout.
  virtual void OnAfterDeserialize();
  // Called when the fields of a new item have been set. Computes the values that depend on them.
  virtual void Complete() {}

  static void Describe(engine::Description<SavableItem>& d);

 protected:
  SavableItem() = default;
  SavableItem(const SavableItem& other) = default;

  // Converts the fields of older layouts, one step for each change of the layout, in order. Each
  // step checks Version() to see whether it is needed.
  virtual void UpdateObsolete() {}
  ObjectData GetObjectData() const override;

 private:
  void SetVersion(int saved) { version = saved; }

  int version = 0;
};

// An old item that is replaced by a newer one (ItemInstance) when it is loaded. Only the amount is
// kept. Everything else is lost, for example whether the player has locked the item.
class IUpdatableLegacyItem {
 public:
  virtual ~IUpdatableLegacyItem() = default;
  // Null if the item stays as it is.
  virtual std::shared_ptr<ItemInstance> TryGetNewItemVersion() const = 0;
};

// Implements Clone for the subclass Own. Subclasses without fields of their own need nothing else.
template <class Own, class Base = SavableItem>
class SavableKind : public Base {
 public:
  using Base::Base;

  std::shared_ptr<Item> Clone() const override {
    return std::make_shared<Own>(static_cast<const Own&>(*this));
  }

  static void Describe(engine::Description<Own>& d) { d.template Base<Base>(); }
};

// Base class of items of which several fit into one slot.
class SavableStack : public SavableItem, public IStackable {
 public:
  int Amount() const override { return amount; }
  void SetAmount(int value) override;
  bool CanStackWith(const Item& other) const override;

  static void Describe(engine::Description<SavableStack>& d);

 protected:
  int amount = 1;
};

// Creates a newer item (ItemInstance), for example to replace an old one. Null if there is no
// asset.
std::shared_ptr<ItemInstance> MakeNewItem(const ItemAsset* asset, int amount);

// Returns the value for a rarity if "ofFirst" is the value for rarity 1, and each higher rarity is
// worth four times as much as the one below. Most old prices follow this rule.
double FourfoldByRarity(int rarity, double ofFirst);

}  // namespace game
