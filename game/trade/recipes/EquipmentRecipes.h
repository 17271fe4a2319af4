// Recipes for equipment that chance has a part in. The same ingredients, or the same seed, give the
// same piece: to close the window and try again changes nothing.
#pragma once

#include <string>

#include "game/trade/recipes/RecipeBase.h"

namespace game {

class CharacterClasses;
class EquipmentType;

// Three pieces of one kind and one rarity become a new one, which inherits from all three.
class InheritedEquipmentRecipe : public RecipeBase {
 public:
  Ingredients GetIngredients() const override { return {ingredients.begin(), ingredients.end()}; }
  std::shared_ptr<const IItemTranslatable> Result() const override;
  game::Price Price() const override { return {CurrencyType::Gold, 1000}; }
  bool IsAvailable(const Placed& placed) const override;
  bool HasIngredients(const ItemContainer& bag) const override;

  static int GetSeed(const Placed& placed);

  static void Describe(engine::Description<InheritedEquipmentRecipe>& d);

 protected:
  std::shared_ptr<ItemInstance> Make(const Placed& placed) const override;

 private:
  // Pieces of equipment, and whatever else it takes.
  std::vector<std::shared_ptr<IIngredient>> ingredients;
  InheritedEquipmentIngredient equipmentResult;
};

// A new piece of a certain kind and rarity, at the player's level.
class RandomEquipmentRecipe : public RecipeBase {
 public:
  struct RandomEquipmentResult : IItemTranslatable, IItemInspectable {
    AnyEquipment any;
    engine::Ref<game::EquipmentType> EquipmentType;
    engine::Ref<CharacterClasses> RequiredClasses;

    ItemTranslationData GetTranslationData() const override { return any.GetTranslationData(); }
    ItemInspectionData GetInspectableData(const Player* viewer) const override;
    static void Describe(engine::Description<RandomEquipmentResult>& d);
  };

  // The substance first: it grows with the player's level.
  Ingredients GetIngredients() const override;
  std::shared_ptr<const IItemTranslatable> Result() const override;
  // Its kind is all that one knows.
  std::string LocalizedName() const override;
  game::Price Price() const override { return {CurrencyType::Gold, goldPrice}; }
  int GetSubstanceLvlAmount() const;

  static void Describe(engine::Description<RandomEquipmentRecipe>& d);

 protected:
  std::shared_ptr<ItemInstance> Make(const Placed&) const override;
  // The next one comes out otherwise.
  void OnMade(ItemInstance&, const Placed&) const override;

 private:
  std::string seedKey;
  int goldPrice = 0;
  engine::Ref<ItemAsset> substanceAsset;
  int substanceBaseAmount = 0;
  std::vector<ItemAssetInfo> ingredientAssets;
  RandomEquipmentResult equipmentResult;
};

}  // namespace game
