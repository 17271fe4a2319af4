// Kills the game in the middle of a purchase or a sale. Either all of the deal must be saved, or
// nothing of it.
#include "game/items/screens/ItemSlots.h"
#include "game/trade/benches/MeltingUI.h"
#include "game/trade/promocodes/PromocodeHandler.h"
#include "game/trade/shops/FixedShop.h"
#include "game/trade/shops/Hopper.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/trade/shops/RandomShop.h"
#include "game/ui/character/CharCanvasManager.h"
#include "tests/game/KilledHero.h"

namespace game {
namespace {

class KilledBuyer : public KilledHero {
 protected:
  KilledBuyer() { Bag().Wallet().AddCurrency(CurrencyType::Gold, 1'000'000); }
  // Runs after the body of each test. Without this check, a deal that was hardly ever interrupted
  // would pass as atomic.
  ~KilledBuyer() override { EXPECT_GT(kills, 3); }
};

TEST_F(KilledBuyer, BuyingFromAFixedShop) {
  auto& shop = *assets.Get<FixedShop>("shops/robert");
  ExpectAtomic([&] { shop.TryBuyProduct(*player, *shop.GetProducts()[0]); });
}

TEST_F(KilledBuyer, BuyingFromARandomShop) {
  auto& shop = *assets.Get<RandomShop>("shops/ash");
  // Asks for the products once before the deal, so that any work of this first call stays outside
  // the action that gets interrupted.
  shop.GetProducts();
  ExpectAtomic([&] { shop.TryBuyProduct(*player, *shop.GetProducts()[0]); });
}

TEST_F(KilledBuyer, SellingToAMerchant) {
  auto& merchant = CharCanvasManager::Instance()->OpenPanel<MerchantUI>("MerchantPanel");
  // The goods are given inside the action, because a sale uses them up and each run of the action
  // must bring its own.
  ExpectAtomic([&] {
    merchant.Object().GetInChildren<Hopper>()->AddItems(
        {Give("items/gear/10/sword_epic"), Give("items/resources/bone", 30)});
    merchant.Sell();
  });
}

TEST_F(KilledBuyer, MeltingItems) {
  auto& bench = CharCanvasManager::Instance()->OpenPanel<MeltingUI>("MeltPanel");
  // As with the merchant, the sword is given inside the action, since melting consumes it.
  ExpectAtomic([&] {
    bench.Object().GetInChildren<ItemHolder>()->TrySetItem(Give("items/gear/10/sword_epic"));
    bench.Work();
  });
}

}  // namespace
}  // namespace game
