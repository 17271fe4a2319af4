// Recipes for equipment that is rolled at random. The random seed comes from the ingredients or
// from a save file, so a player who closes the window and tries again gets the same piece.
#pragma once

#include <string>

#include "game/trade/recipes/RecipeBase.h"

namespace game {

class CharacterClasses;
class EquipmentType;

// Combines three pieces of equipment of the same type and rarity into a new one that inherits
// bonuses from all three.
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
  // The equipment to combine, and any other items that the recipe needs.
  std::vector<std::shared_ptr<IIngredient>> ingredients;
  InheritedEquipmentIngredient equipmentResult;
};

// Makes a random piece of equipment of a given type and rarity, at the player's level.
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

  // The magic substance comes first. Its amount grows with the player's level.
  Ingredients GetIngredients() const override;
  std::shared_ptr<const IItemTranslatable> Result() const override;
  // The name of the equipment type: the exact piece isn't known before it is made.
  std::string LocalizedName() const override;
  game::Price Price() const override { return {CurrencyType::Gold, goldPrice}; }
  int GetSubstanceLvlAmount() const;

  static void Describe(engine::Description<RandomEquipmentRecipe>& d);

 protected:
  std::shared_ptr<ItemInstance> Make(const Placed&) const override;
  // Changes the saved seed. Otherwise the recipe would make the same piece again.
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
