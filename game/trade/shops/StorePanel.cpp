/*
 * Sells four fixed amounts of gold for crystals, at 10 gold per crystal in each case. BuyGold only
 * opens the purchase window with a product and the GoldShop. The payment happens in
 * GoldShop::TryBuyProduct, which then shows the player the gold received.
 */
#include "game/trade/shops/StorePanel.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemFiles.h"
#include "game/items/money/CurrencyItem.h"
#include "game/items/screens/MoneyWindows.h"
#include "game/trade/shops/BuyItemWindow.h"

namespace game {

ENGINE_CLASS(StorePanel);

namespace {

std::unique_ptr<ShopProduct> MakeGoldProduct(int gold, int crystals) {
  auto heap = std::make_shared<CurrencyItem>(*ItemFiles::Instance()->GoldItemBase, gold);
  return std::make_unique<ShopProduct>(heap, CurrencyType::Crystals, crystals);
}

}  // namespace

StorePanel::GoldShop::GoldShop(engine::Ref<game::ItemsReceivedWindow> window)
    : products{MakeGoldProduct(10'000, 1'000), MakeGoldProduct(50'000, 5'000),
               MakeGoldProduct(200'000, 20'000), MakeGoldProduct(1'000'000, 100'000)},
      itemsReceivedWindow(window) {}

bool StorePanel::GoldShop::TryBuyProduct(Player& buyer, IShopProduct& product) {
  // Accepts only products of this shop, compared by address. Unlike TrySell, it leaves the product
  // in the list, so the same amount can be bought again.
  const auto heap =
      std::ranges::find_if(products, [&](const auto& each) { return each.get() == &product; });
  if (heap == products.end()) return false;
  const auto& gold = (*heap)->Item();
  if (!TryTrade(buyer, gold, product.ItemBasePrice())) return false;
  itemsReceivedWindow->Open({gold}, false);
  return true;
}

void StorePanel::Describe(engine::Description<StorePanel>& d) {
  d.Base<Window>()
      .Needed("BuyItemWindow", &StorePanel::BuyItemWindow)
      .Needed("ItemsReceivedWindow", &StorePanel::ItemsReceivedWindow)
      .Method("TryBuyGold10k", &StorePanel::TryBuyGold10k)
      .Method("TryBuyGold50k", &StorePanel::TryBuyGold50k)
      .Method("TryBuyGold200k", &StorePanel::TryBuyGold200k)
      .Method("TryBuyGold1m", &StorePanel::TryBuyGold1m);
}

// Created here and not in the constructor, because the GoldShop copies the window reference, which
// has to be set by then.
void StorePanel::Awake() { goldShop = std::make_unique<GoldShop>(ItemsReceivedWindow); }

// The index follows the order in the GoldShop constructor: 0 stands for 10,000 gold and 3 for
// 1,000,000. It must not be greater than 3.
void StorePanel::BuyGold(std::size_t product) {
  BuyItemWindow->Open(*Player::Current(), *goldShop->products[product], *goldShop);
}

}  // namespace game
