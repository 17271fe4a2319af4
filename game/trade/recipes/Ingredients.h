// What has to be put into the slots of a recipe.
#pragma once

#include <memory>
#include <vector>

#include "engine/object/Authored.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class FixedRarity;
class FixedSubrarity;
class ItemContainer;

// What was put into a thing, such as gems and a card. The second takes it out, before the thing
// itself is used up.
std::vector<std::shared_ptr<Item>> GetAllIn(const Item& item);
std::vector<std::shared_ptr<Item>> TakeOutAllOf(Item& item);

// What one slot asks for.
class IIngredient : public engine::Authored, public IItemTranslatable, public IItemInspectable {
 public:
  virtual int RequiredAmount() const = 0;
  // Null for an empty slot.
  virtual bool Check(const ItemInstance* placed) const = 0;
  // Counts what the player could use up, so nothing locked. Items that lie in a place of the bench
  // count only if "alsoPlaced" is true.
  virtual int CountIn(const ItemContainer& bag, bool alsoPlaced) const;
  void Remove(ItemInstance& placed) const;

  static void Describe(engine::Description<IIngredient>&) {}
};

// So many of one asset. Where it takes none, the slot may stay empty.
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

// Stands for all equipment of one rarity, in lists and in the slots of a recipe.
struct AnyEquipment : IItemTranslatable {
  engine::Ref<engine::Sprite> icon;
  engine::Ref<FixedRarity> rarity;
  engine::Ref<FixedSubrarity> subrarity;

  ItemTranslationData GetTranslationData() const override;
  // Without a name.
  ItemInspectionData Inspect(const Player* viewer) const;

  static void Describe(engine::Description<AnyEquipment>& d);
};

// Any piece of equipment of one rarity.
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
