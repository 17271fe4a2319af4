// The ingredients of recipes: each describes what the player has to put into one slot.
#pragma once

#include <memory>
#include <vector>

#include "engine/object/Authored.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class FixedRarity;
class FixedSubrarity;
class ItemContainer;

// GetAllIn returns the gems, runes and cards that are inserted in the item. TakeOutAllOf also
// removes them from the item: call it before the item is used up, or they would be lost.
std::vector<std::shared_ptr<Item>> GetAllIn(const Item& item);
std::vector<std::shared_ptr<Item>> TakeOutAllOf(Item& item);

// Describes what one slot of a recipe needs.
class IIngredient : public engine::Authored, public IItemTranslatable, public IItemInspectable {
 public:
  virtual int RequiredAmount() const = 0;
  // Whether the item in the slot fits and its amount is sufficient. placed is null if the slot is
  // empty.
  virtual bool Check(const ItemInstance* placed) const = 0;
  // Counts the items in the bag that fit and can be used up. Locked items don't count. Items that
  // lie in a slot of a workbench count only if alsoPlaced is true.
  virtual int CountIn(const ItemContainer& bag, bool alsoPlaced) const;
  void Remove(ItemInstance& placed) const;

  static void Describe(engine::Description<IIngredient>&) {}
};

// Asks for a number of pieces of one item asset. If the number is 0, the slot may stay empty.
class Ingredient : public IIngredient {
 public:
  Ingredient() = default;
  explicit Ingredient(ItemAssetInfo wanted) : info(std::move(wanted)) {}

  const ItemAsset* Asset() const { return info.Asset(); }
  int RequiredAmount() const override { return info.Amount(); }
  bool Check(const ItemInstance* placed) const override;
  int CountIn(const ItemContainer& bag, bool alsoPlaced) const override;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  static void Describe(engine::Description<Ingredient>& d);

 private:
  ItemAssetInfo info;
};

// Stands for all equipment of one rarity, in recipe lists and in the slots of a recipe.
struct AnyEquipment : IItemTranslatable {
  engine::Ref<engine::Sprite> icon;
  engine::Ref<FixedRarity> rarity;
  engine::Ref<FixedSubrarity> subrarity;

  ItemTranslationData GetTranslationData() const override;
  // Returns a description with the rarity and the icon. The caller must add the name.
  ItemInspectionData Inspect(const Player* viewer) const;

  static void Describe(engine::Description<AnyEquipment>& d);
};

// Asks for any one piece of equipment of one rarity.
class InheritedEquipmentIngredient : public IIngredient {
 public:
  const engine::Ref<FixedRarity>& Rarity() const { return any.rarity; }
  const engine::Ref<FixedSubrarity>& Subrarity() const { return any.subrarity; }

  int RequiredAmount() const override { return 1; }
  bool Check(const ItemInstance* placed) const override;
  ItemTranslationData GetTranslationData() const override { return any.GetTranslationData(); }
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  static void Describe(engine::Description<InheritedEquipmentIngredient>& d);

 private:
  AnyEquipment any;
};

}  // namespace game
