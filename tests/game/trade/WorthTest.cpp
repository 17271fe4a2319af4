// Tests at several levels that players can't make a profit by crafting items and selling them.
#include "game/items/ItemFiles.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/money/CurrencyItem.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/Recipe.h"
#include "game/world/locations/LocationDifficulty.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class Worth : public RealHeroTest {
 protected:
  // Returns the most gold that the player can get for the item: by selling it, or by melting it and
  // selling what remains. Merchants pay half of the price.
  static int Of(const ItemInstance& item) {
    int best = item.GetPrice(CurrencyType::Gold) / 2;
    if (auto* meltable = dynamic_cast<const IMeltable*>(&item)) {
      const ItemAssetInfo rest = meltable->GetMeltResource();
      if (rest.Asset()) {
        best = std::max(best, rest.Asset()->GetPrice(CurrencyType::Gold) * rest.Amount() / 2);
      }
    }
    return best;
  }
  // Returns the lowest price at which the player could buy this amount of the item.
  static int CostOf(const ItemAsset& asset, int amount) {
    if (&asset == ItemFiles::Instance()->GoldItemBase.Get()) return amount;
    return asset.GetItemInstance()->GetPrice(CurrencyType::Gold) * amount;
  }
};

TEST_F(Worth, CraftedItemsSellForLessThanTheirIngredientsCost) {
  const auto recipes = assets.GetAll<Recipe>("recipes");
  EXPECT_GT(recipes.size(), 80);
  for (int lvl : {1, 20, 60, 120, 200}) {
    player->Levels().SetLvl(lvl);
    for (const auto& recipe : recipes) {
      int cost = recipe->Price().Amount;
      for (const auto& each : recipe->GetIngredients()) {
        cost += CostOf(*dynamic_cast<const Ingredient&>(*each).Asset(), each->RequiredAmount());
      }
      const auto result = std::dynamic_pointer_cast<const ItemInstance>(recipe->Result());
      EXPECT_LE(Of(*result), cost) << recipe->key << " at level " << lvl;
    }
  }
  for (const auto& recipe : assets.GetAll<UpgradeRecipe>("recipes")) {
    int cost = CostOf(*recipe->TargetItemAsset(), 1);
    for (const ItemAssetInfo& each : recipe->IngredientAssets()) {
      cost += CostOf(*each.Asset(), each.Amount());
    }
    EXPECT_LE(Of(*recipe->MakeResult()), cost) << recipe->key;
  }
}

TEST_F(Worth, EntranceFeesGrowWithThePlayersLevelAndAreRound) {
  const auto deadly = assets.Get<LocationDifficulty>("locations/difficulties/deadly");
  for (const auto& [lvl, sum] : {std::pair{1, 300}, {20, 5000}, {33, 8700}, {200, 58'000}}) {
    player->Levels().SetLvl(lvl);
    const ItemAssetInfo fee = deadly->EntranceFee();
    EXPECT_EQ(fee.Amount(), sum);
    EXPECT_EQ(fee.GetTranslationData().Amount, sum);
    EXPECT_EQ(fee.GetItemInstance()->Amount(), sum);
  }
}

}  // namespace
}  // namespace game
