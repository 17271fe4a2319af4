#include "game/trade/recipes/Recipe.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/NumberReferences.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

ENGINE_CLASS(Recipe);

namespace {

// Copies the properties of the first piece of equipment among the ingredients to the crafted piece:
// its level, enchantment and durability, and the gems and cards that are inserted in it.
class SetIngradientLevel : public CraftedAction {
 public:
  void Invoke(ItemInstance& crafted, const RecipeBase::Placed& placed) const override {
    auto* made = dynamic_cast<EquipmentItem*>(&crafted);
    if (!made) return;
    for (const auto& item : placed) {
      auto* gear = dynamic_cast<EquipmentItem*>(item.get());
      if (!gear) continue;
      made->SetDataT(gear->GetDataT());
      // The new piece has copies of the gems and cards. Remove the originals, or they would return
      // to the bag.
      TakeOutAllOf(*gear);
      return;
    }
  }
  static void Describe(engine::Description<SetIngradientLevel>& d) { d.Base<CraftedAction>(); }
};
ENGINE_CLASS(SetIngradientLevel);

class SetPlayerLevel : public CraftedAction {
 public:
  void Invoke(ItemInstance& crafted, const RecipeBase::Placed&) const override {
    auto* levelled = dynamic_cast<ILevelable*>(&crafted);
    if (levelled && Player::Current()) levelled->SetLvl(Player::Current()->Lvl());
  }
  static void Describe(engine::Description<SetPlayerLevel>& d) { d.Base<CraftedAction>(); }
};
ENGINE_CLASS(SetPlayerLevel);

}  // namespace

void Recipe::Describe(engine::Description<Recipe>& d) {
  d.Base<RecipeBase>()
      .Field("result", &Recipe::result)
      .Needed("requiredComponents", &Recipe::requiredComponents)
      .Field("price", &Recipe::price)
      .Field("actions", &Recipe::actions);
}

RecipeBase::Ingredients Recipe::GetIngredients() const {
  Ingredients ingredients;
  for (const ItemAssetInfo& each : requiredComponents) {
    ingredients.push_back(std::make_shared<Ingredient>(each));
  }
  return ingredients;
}

std::shared_ptr<const IItemTranslatable> Recipe::Result() const {
  if (!cachedResult) cachedResult = result.GetExample();
  OnMade(*cachedResult, {});
  return cachedResult;
}

std::shared_ptr<ItemInstance> Recipe::Make(const Placed&) const { return result.GetItemInstance(); }

void Recipe::OnMade(ItemInstance& crafted, const Placed& placed) const {
  for (const auto& action : actions) action->Invoke(crafted, placed);
}

}  // namespace game
