#include "game/characters/stats/StatName.h"
#include "game/legacy_items/Armor.h"
#include "game/trade/benches/MeltingUI.h"
#include "game/trade/benches/Repairing.h"
#include "game/trade/shops/Hopper.h"
#include "game/trade/shops/MerchantUI.h"
#include "tests/game/trade/TradeTest.h"

namespace game {
namespace {

class OldGear : public TradeTest {
 protected:
  // As an older game saved it.
  std::shared_ptr<Armor> GiveOld() {
    auto armor = std::make_shared<Armor>(
        "OldSword", 3, EquipmentTypeEnum::Sword, 5,
        Armor::Modifiers{{StatName::Damage, 20, ModifierType::Flat}}, Armor::Modifiers{}, false, 0);
    armor->Complete();
    Bag().ForceAddItem(armor);
    return armor;
  }
};

TEST_F(OldGear, IsMendedMeltedAndSoldLikeAnyOther) {
  const auto mended = GiveOld();
  const int price = mended->GetPrice(CurrencyType::Gold);
  mended->DealDamage(30);
  auto& repair = OpenBench<Repairing>("RepairPanel");
  ASSERT_TRUE(Put(mended));
  Own().SetCurrency(CurrencyType::Gold, 10'000);
  repair.Work();
  Run(2);
  EXPECT_FALSE(mended->IsDamaged());
  EXPECT_LT(Gold(), 10'000);

  const auto yield = mended->GetMeltResource();
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  ASSERT_TRUE(Put(mended));
  melting.Work();
  Run(2);
  EXPECT_FALSE(Bag().Contains(*mended));
  EXPECT_EQ(Bag().GetAmount(*yield.Asset()), yield.Amount());

  const auto sold = GiveOld();
  Own().SetCurrency(CurrencyType::Gold, 0);
  auto& merchant = *CharCanvasManager::Instance()->OpenPanel("MerchantPanel").Get<MerchantUI>();
  merchant.Object().GetInChildren<Hopper>()->AddItem(sold);
  Run(0.1);
  merchant.Sell();
  EXPECT_FALSE(Bag().Contains(*sold));
  EXPECT_EQ(Gold(), price / 2);
}

}  // namespace
}  // namespace game
