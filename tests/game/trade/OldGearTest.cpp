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
  EXPECT_EQ(mended->GetInspectableData(player).TypeText, Localize("Equipment"));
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

TEST_F(OldGear, ItsGemsAreNotLostWithIt) {
  const auto give = [this] {
    const auto armor = GiveOld();
    armor->GemContainer().TryAddSocket();
    armor->GemContainer().Sockets()[0].TryInsertItem(Make("items/gems/ruby_legendary"));
    return armor;
  };
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  ASSERT_TRUE(Put(give()));
  melting.Work();
  EXPECT_EQ(Has("items/gems/ruby_legendary"), 1);
  Run(2);

  const auto sold = give();
  auto& merchant = CharCanvasManager::Instance()->OpenPanel<MerchantUI>("MerchantPanel");
  merchant.Object().GetInChildren<Hopper>()->AddItem(sold);
  merchant.Sell();
  EXPECT_TRUE(Bag().Contains(*sold)) << "one is asked first";
}

}  // namespace
}  // namespace game
