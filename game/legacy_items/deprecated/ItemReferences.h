// References to old items, and old lists of drops. No file in content/ uses them.
#pragma once

#include <memory>
#include <string>

#include "game/legacy_items/ItemConstructor.h"

namespace game {

// Creates the item in ItemDatabase that has the same name as this asset.
class ItemReference : public ItemConstructor {
 public:
  std::shared_ptr<Item> GetItemCopy() const override;
  // Returns an item that all callers share, so they must not change it.
  std::shared_ptr<const Item> GetItemReadonly() const;

  static void Describe(engine::Description<ItemReference>& d);
};

// Creates a stack: "amount" items of the same kind.
class ItemReferenceStackable : public ItemConstructor {
 public:
  std::shared_ptr<Item> GetItemCopy() const override;

  static void Describe(engine::Description<ItemReferenceStackable>& d);

 private:
  std::string itemName;
  int amount = 1;
};

// One item of a DropPack, with the chance to get it.
struct OldDrop {
  engine::Ref<ItemReference> item;
  float chance = 0;

  static void Describe(engine::Description<OldDrop>& d);
};

// The content of a chest in an old version of the game.
class DropPack : public engine::Asset {
 public:
  std::vector<OldDrop> drops;

  static void Describe(engine::Description<DropPack>& d);
};

}  // namespace game
