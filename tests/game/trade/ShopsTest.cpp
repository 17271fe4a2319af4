/*
 * Buys from the game's own shops and from one written as JSON, and checks what leaves the wallet
 * and what arrives in the bag. Some tests call TryBuyProduct directly. Others go through the
 * windows, where choosing a product opens a purchase window and, for goods that stack, a second
 * one for the amount. A random shop keeps its stock and the time of its last update in the save
 * file under its id, so tests can create it anew to see what was saved.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Slider.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Rarity.h"
#include "game/items/ClassMethods.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/shops/BuyItemWindow.h"
#include "game/trade/shops/FixedShop.h"
#include "game/trade/shops/RandomShop.h"
#include "game/trade/shops/RandomTraderShop.h"
#include "game/trade/shops/ShopUI.h"
#include "game/trade/shops/StorePanel.h"
#include "tests/game/trade/TradeTest.h"

namespace game {
namespace {

using ShopsTest = TradeTest;

TEST_F(ShopsTest, FixedShopsSellStackableGoodsInAnyAmount) {
  auto& robert = *assets.Get<FixedShop>("shops/robert");
  auto& remedies = *assets.Get<FixedShop>("shops/remedies");
  // The shop "robert" also sells everything that the shop "remedies" sells. These products come
  // first in its list.
  auto& potion = dynamic_cast<FixedShopProduct&>(*remedies.GetProducts()[0]);
  // Both shops hold the same product object, not an equal one, so a product taken from one list
  // can be bought in the other shop.
  EXPECT_EQ(robert.GetProducts()[0], &potion);
  const int had = Has("items/potions/small_health_potion");

  // A potion costs 30, so five cost 150: 149 is too little, and 151 leaves 1.
  Own().SetCurrency(CurrencyType::Gold, 149);
  EXPECT_FALSE(robert.TryBuyProduct(*player, potion, 5));
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  Own().SetCurrency(CurrencyType::Gold, 151);
  EXPECT_TRUE(robert.TryBuyProduct(*player, potion, 5));
  EXPECT_EQ(Gold(), 1);
  EXPECT_EQ(Has("items/potions/small_health_potion"), had + 5);

  // An amount must be positive, and its price must not exceed the range of int.
  Own().SetCurrency(CurrencyType::Gold, 1'000'000);
  // At 30 gold each, the last amount would cost 60 billion. Wrapped around, such a price could
  // look small or even negative.
  for (int wrong : {0, -3, 2'000'000'000}) {
    EXPECT_FALSE(robert.TryBuyProduct(*player, potion, wrong));
  }
  // Items that don't stack are sold one at a time, and only if the bag has room.
  auto& hatchet = dynamic_cast<FixedShopProduct&>(*robert.GetProducts()[6]);
  // Seven are asked for, but only one is sold and paid for.
  EXPECT_TRUE(robert.TryBuyProduct(*player, hatchet, 7));
  EXPECT_EQ(Gold(), 1'000'000 - Price(hatchet));
  FillBag();
  EXPECT_FALSE(robert.TryBuyProduct(*player, hatchet, 1));
  EXPECT_EQ(warnings.Last(), Localize("InventoryIsFull"));
  // The refused purchase costs nothing.
  EXPECT_EQ(Gold(), 1'000'000 - Price(hatchet));
  EXPECT_FALSE(remedies.TryBuyProduct(*player, hatchet, 1));
}

TEST_F(ShopsTest, ThePlayerGetsExactlyTheSwordThatIsShown) {
  auto& vane = *assets.Get<FixedShop>("shops/vane");
  auto& sword = dynamic_cast<FixedShopProduct&>(*vane.GetProducts()[0]);
  Own().SetCurrency(CurrencyType::Gold, 10'000);
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(vane.TryBuyProduct(*player, sword, 1));
    // The sample is read after the purchase, and the purchase is made twice. Buying must neither
    // roll new bonuses nor change what the shop shows.
    EXPECT_EQ(Bag().GetItems().back()->GetDescription(), sword.Sample().GetDescription());
  }
}

// The id is the first part of the key under which the update time is saved. The stock is renewed
// after 1000 seconds, and prices are 25 percent higher.
constexpr const char* blades = R"({'$class': 'RandomShop', 'id': 'Blades', 'name': 'Shop',
    'productsAmount': 6, 'markupPer': 25, 'updateFrequency': 1000,
    'levelItemGroups': [{'levelAssets': [{'key': 1, 'value': 'loot/pools/gear_1'},
                                         {'key': 10, 'value': 'loot/pools/gear_10'}]}]})";

TEST_F(ShopsTest, ARandomShopKeepsItsStockForAWhile) {
  // Compares the saved text of the items, because two pieces of the same kind can differ in their
  // details.
  auto names = [](RandomShop& shop) {
    std::vector<std::string> all;
    for (auto* each : shop.GetProducts()) {
      all.push_back(dynamic_cast<ShopProduct&>(*each).Item()->GetSavedText());
    }
    return all;
  };
  player->Levels().SetLvl(12);
  auto& first = Write<RandomShop>(blades);
  const auto stock = names(first);
  ASSERT_EQ(stock.size(), 6);
  for (auto* each : first.GetProducts()) {
    const Item& item = *dynamic_cast<ShopProduct&>(*each).Item();
    EXPECT_EQ(dynamic_cast<const IHasLevel&>(item).Lvl(), 12);
    // A markup of 25 percent: an item worth 100 costs 125.
    EXPECT_EQ(Price(*each), item.GetPrice(CurrencyType::Gold) * 5 / 4);
  }
  EXPECT_GE(SaveSystem::LoadTime("BladesLastUpdated"), CurrentTime() - 10);

  Own().SetCurrency(CurrencyType::Gold, 1'000'000);
  // The purchase goes through the copy, yet the product must vanish from the original too.
  // Otherwise it could be bought again there.
  auto copy = first.GetCopy();
  EXPECT_TRUE(copy->TryBuyProduct(*player, *first.GetProducts()[2]));
  EXPECT_TRUE(Bag().GetItems().back()->GetSavedText() == stock[2]);
  auto left = stock;
  left.erase(left.begin() + 2);
  EXPECT_EQ(names(first), left);
  Run(0.1);
  // A new shop with the same id has to load the smaller stock, not fill it up again.
  EXPECT_EQ(names(Write<RandomShop>(blades)), left);

  // A negative number stands for a saved time in the future: the clock was ahead when the time was
  // saved.
  for (int ago : {1001, -1'000'000}) {
    SaveSystem::SaveTime(CurrentTime() - ago, "BladesLastUpdated");
    auto& next = Write<RandomShop>(blades);
    EXPECT_EQ(names(next).size(), 6);
    EXPECT_NE(names(next), stock);
  }
}

TEST_F(ShopsTest, TheCollectorSellsUniqueGearForHerCoin) {
  const auto shop = assets.Get<Shop>("shops/wren")->GetCopy();
  const auto products = shop->GetProducts();
  ASSERT_GE(products.size(), 5);
  EXPECT_EQ(Price(*products[0]), 20);
  // The first product has a fixed price of 20 and is left out of the checks for gear.
  for (auto* each : std::span(products).subspan(1)) {
    const auto& asset =
        std::dynamic_pointer_cast<ItemInstance>(dynamic_cast<ShopProduct&>(*each).Item())
            ->ItemAsset();
    const bool isEpic = *asset.Rarity() == Rarity::Epic;
    EXPECT_TRUE(asset.IsUnique());
    EXPECT_TRUE(ClassMethods::Filter(player->Class(), asset));
    // Gear that changes a skill is always on offer, and has a price of its own.
    if (asset.key.starts_with("items/finds/")) continue;
    EXPECT_GE(Price(*each), isEpic ? 45 : 450);
    EXPECT_LE(Price(*each), isEpic ? 78 : 787);
  }
  EXPECT_FALSE(shop->TryBuyProduct(*player, *products[1]));
  // Enough for the highest price in the ranges above, 787.
  Give("items/resources/collectors_coin", 800);
  // The price is read first because the purchase removes the product from the shop.
  const int price = Price(*products[1]);
  EXPECT_TRUE(shop->TryBuyProduct(*player, *products[1]));
  EXPECT_EQ(Has("items/resources/collectors_coin"), 800 - price);
  EXPECT_EQ(shop->GetProducts().size(), products.size() - 1);
}

TEST_F(ShopsTest, TheCollectorsGearHasThePlayersLevel) {
  for (int lvl : {12, 100}) {
    player->Levels().SetLvl(lvl);
    int pieces = 0;
    const auto shop = assets.Get<Shop>("shops/wren")->GetCopy();
    for (auto* each : shop->GetProducts()) {
      auto* gear = dynamic_cast<ILevelable*>(dynamic_cast<ShopProduct&>(*each).Item().get());
      // Some products have no level and aren't counted.
      if (!gear) continue;
      ++pieces;
      EXPECT_EQ(gear->Lvl(), lvl);
    }
    // Without this, the test would also pass if the shop offered no gear with a level.
    EXPECT_GT(pieces, 8);
  }
}

TEST_F(ShopsTest, Windows) {
  Own().SetCurrency(CurrencyType::Gold, 100);
  auto& window = *UserInterface::GetWindow<ShopUI>();
  auto shown = [&] { return window.Object().GetAllInChildren<ShopSlotUI>().size(); };
  auto& robert = *assets.Get<FixedShop>("shops/robert");
  window.Open(robert);
  Run(0.3);
  EXPECT_EQ(shown(), robert.GetProducts().size());

  auto& purchase = *window.Object().GetInChildren<BuyItemWindow>(true);
  auto& howMany = *window.Object().GetInChildren<ItemAmountWindow>(true);
  window.OpenBuyWindow(*robert.GetProducts()[0]);
  // Potions stack, so this only asks for the amount and takes no gold yet.
  purchase.Buy();
  EXPECT_EQ(Gold(), 100);
  // Four potions cost 120, more than the 100 gold that the player has.
  howMany.Object().GetInChildren<engine::Slider>()->SetValue(4);
  // The player can't pay for four potions. The window must stay open, so that the player can choose
  // a smaller amount.
  howMany.Buy();
  EXPECT_EQ(Gold(), 100);
  EXPECT_TRUE(purchase.IsOpen());
  purchase.Buy();
  // The amount starts at 1 again, not at the 4 chosen before. Three more and one less make 3
  // potions for 90 gold, which leaves 10.
  for (const char* button : {"More", "More", "More", "Less"}) {
    howMany.Object().Find("Window/Number/" + std::string(button))->Get<engine::Button>()->Click();
  }
  howMany.Buy();
  EXPECT_EQ(Gold(), 10);
  EXPECT_FALSE(purchase.IsOpen());

  window.Close();
  Run(0.3);
  auto& fred = *assets.Get<FixedShop>("shops/fred");
  window.Open(fred);
  // Counted right after opening, so slots left over from the first shop would show up here.
  EXPECT_EQ(shown(), fred.GetProducts().size());
}

TEST_F(ShopsTest, ClosingAShopClosesItsPurchaseWindow) {
  auto& shop = *UserInterface::GetWindow<ShopUI>();
  auto& store = *UserInterface::GetWindow<StorePanel>();
  // The player may open another shop while the window is still fading out, or later.
  for (const double pause : {0.0, 0.5}) {
    auto& robert = *assets.Get<FixedShop>("shops/robert");
    shop.Open(robert);
    shop.OpenBuyWindow(*robert.GetProducts()[0]);
    auto& offer = *shop.Object().GetInChildren<BuyItemWindow>();
    offer.Buy();
    auto& howMany = *shop.Object().GetInChildren<ItemAmountWindow>();
    ASSERT_TRUE(offer.IsOpen() && howMany.IsOpen());
    shop.Close();
    Run(pause);
    shop.Open(*assets.Get<FixedShop>("shops/fred"));
    // An offer that stayed open would still show a product of the shop that the player has left.
    EXPECT_FALSE(offer.IsOpen() || howMany.IsOpen());

    store.Open();
    store.TryBuyGold10k();
    auto& gold = *store.Object().GetInChildren<BuyItemWindow>();
    ASSERT_TRUE(gold.IsOpen());
    store.Close();
    Run(pause);
    store.Open();
    EXPECT_FALSE(gold.IsOpen());
  }
}

TEST_F(ShopsTest, GoldForCrystals) {
  auto& store = *UserInterface::GetWindow<StorePanel>();
  auto buy = [&] {
    store.Open();
    store.TryBuyGold10k();
    store.Object().GetInChildren<BuyItemWindow>()->Buy();
  };
  // The gold costs 1000 crystals, so one crystal too few must change nothing.
  Own().SetCurrency(CurrencyType::Crystals, 999);
  buy();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_EQ(Gold(), 0);
  Own().SetCurrency(CurrencyType::Crystals, 1000);
  buy();
  EXPECT_EQ(Gold(), 10'000);
  EXPECT_EQ(Crystals(), 0);
}

}  // namespace
}  // namespace game
