#pragma once

#include <array>

#include "game/presentation/widgets/windows/Window.h"
#include "game/trade/shops/Shop.h"

namespace game {

class BuyItemWindow;
class ItemsReceivedWindow;

// The window in which the player buys gold with crystals. It can be opened without a merchant.
class StorePanel : public Window {
 public:
  void TryBuyGold10k() { BuyGold(0); }
  void TryBuyGold50k() { BuyGold(1); }
  void TryBuyGold200k() { BuyGold(2); }
  void TryBuyGold1m() { BuyGold(3); }

  class GoldShop : public engine::Tracked, public IShop {
   public:
    explicit GoldShop(engine::Ref<game::ItemsReceivedWindow> window);
    bool TryBuyProduct(Player& buyer, IShopProduct& product) override;

    // Sorted from the smallest amount of gold to the largest.
    std::array<std::unique_ptr<ShopProduct>, 4> products;

   private:
    engine::Ref<game::ItemsReceivedWindow> itemsReceivedWindow;
  };

  static void Describe(engine::Description<StorePanel>& d);

 protected:
  void Awake() override;

 private:
  void BuyGold(std::size_t product);

  engine::Ref<game::BuyItemWindow> BuyItemWindow;
  engine::Ref<game::ItemsReceivedWindow> ItemsReceivedWindow;
  std::unique_ptr<GoldShop> goldShop;
};

}  // namespace game
