#include "game/people/services/UniqueExchanger.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

TEST_F(RealHeroTest, UniqueGearIsPaidByItsRarity) {
  engine::Template person = engine::MakeTemplate(R"({"components": {"UniqueExchanger": {
      "currencyAsset": "items/resources/collectors_coin",
      "excludedAssets": ["items/quest/captains_nightcap"]}}})");
  auto& exchanger = *person.Create().Get<UniqueExchanger>();
  std::vector<std::shared_ptr<Item>> items;
  int worth = 0;
  for (const auto& asset : assets.GetAll<ItemAsset>("items/unique")) {
    items.push_back(Give(asset->key));
    ItemAssetInfo price;
    ASSERT_TRUE(exchanger.CanBeExchanged(*items.back(), price)) << asset->key;
    worth += price.Amount();
  }
  ASSERT_FALSE(items.empty());
  auto plain = Give("items/gear/1/sword_epic");
  auto wanted = Give("items/quest/captains_nightcap");
  items.insert(items.end(), {plain, wanted});
  exchanger.TryExchange(*player, items);
  EXPECT_EQ(Has("items/resources/collectors_coin"), worth);
  EXPECT_TRUE(Bag().Contains(*plain));
  EXPECT_TRUE(Bag().Contains(*wanted));
  EXPECT_FALSE(Bag().Contains(*items.front()));
  exchanger.TryExchange(*player, {plain});
  EXPECT_EQ(Has("items/resources/collectors_coin"), worth);
}

}  // namespace
}  // namespace game
