#include <filesystem>
#include <map>

#include "game/characters/stats/StatName.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/screens/GearComparison.h"
#include "game/legacy_items/Armor.h"
#include "game/legacy_items/ItemConstructor.h"
#include "game/loot/ItemPools.h"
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

// Its score was once far below that of today's. Which counts wherever gear is compared: in the bag,
// by whoever buys, and by who melts.
TEST_F(OldGear, ThatCanBeFoundIsNeverCalledWorseThanWhatGivesLess) {
  player->Levels().SetLvl(20);
  Equipment& worn = Equipment::Of(*player);
  const auto given = [](const Item& item) {
    std::map<StatName, float> sums;
    for (const StatModifier& each : dynamic_cast<const IEquipable&>(item).GetStatModifiers()) {
      if (each.name != StatName::Might) sums[each.name] += each.Value;
    }
    return sums;
  };
  // At least as much of everything.
  const auto beats = [&given](const Item& item, const Item& other) {
    const auto own = given(item);
    return std::ranges::all_of(given(other), [&own](const auto& each) {
      const auto same = own.find(each.first);
      return same != own.end() && same->second >= each.second;
    });
  };
  const auto finds = std::filesystem::path(SOURCE_FOLDER) / "content/legacy_items/finds";
  for (const auto& file : std::filesystem::directory_iterator(finds)) {
    const std::string name = file.path().stem();
    const auto find = assets.Get<ItemConstructor>("legacy_items/finds/" + name)->GetItemCopy();
    const auto& old = dynamic_cast<const Armor&>(*find);
    Bag().ForceAddItem(find);
    int worse = 0, better = 0;
    for (const auto& asset : assets.Get<ItemBaseGroup>("loot/pools/gear_1")->ItemBases()) {
      for (int roll = 0; roll < 60; ++roll) {
        const auto made = asset->GetItemInstance();
        auto* todays = dynamic_cast<EquipmentItem*>(made.get());
        if (!todays || &todays->EquipmentType() != &old.EquipmentType()) break;
        todays->SetLvl(old.Lvl() + roll % 4);
        const bool isWorse = todays->Lvl() == old.Lvl() && beats(old, *todays);
        if (!isWorse && !beats(*todays, old)) continue;
        Bag().ForceAddItem(made);
        worn.Equip(made);
        ASSERT_TRUE(worn.Contains(*made));
        const int gain = GearComparison::GetGain(worn, old);
        EXPECT_TRUE(isWorse ? gain > 0 : gain < 0)
            << name << " of " << old.GetTotalGearScore() << " against " << asset->key
            << " of level " << todays->Lvl() << " and " << todays->GetTotalGearScore();
        ++(isWorse ? worse : better);
        made->Destroy();
      }
    }
    EXPECT_GT(worse, 5) << name;
    EXPECT_GT(better, 5) << name;
  }
}

}  // namespace
}  // namespace game
