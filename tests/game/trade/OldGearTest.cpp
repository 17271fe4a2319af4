/*
 * Takes gear of the old Armor class through the present benches, the merchant and the gear
 * comparison. The first tests repair, melt and sell an old sword, and check that a gem in it isn't
 * lost. The others put old pieces beside freshly rolled ones of the same equipment type, and keep
 * the pairs where one side clearly has the better stats. Each pair is compared in both directions,
 * by wearing first one piece and then the other.
 */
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
  // Puts a sword into the bag, like those that old versions of the game have saved.
  std::shared_ptr<Armor> GiveOld() {
    auto armor = std::make_shared<Armor>(
        "OldSword", 3, EquipmentTypeEnum::Sword, 5,
        Armor::Modifiers{{StatName::Damage, 20, ModifierType::Flat}}, Armor::Modifiers{}, false, 0);
    armor->Complete();
    Bag().ForceAddItem(armor);
    return armor;
  }
};

TEST_F(OldGear, CanBeRepairedMeltedAndSold) {
  const auto mended = GiveOld();
  EXPECT_EQ(mended->GetInspectableData(player).TypeText, Localize("Equipment"));
  // Read before the damage. GiveOld builds equal swords, so this price also holds for the second
  // one, which is sold at the end for half of it.
  const int price = mended->GetPrice(CurrencyType::Gold);
  mended->DealDamage(30);
  auto& repair = OpenBench<Repairing>("RepairPanel");
  ASSERT_TRUE(Put(mended));
  Own().SetCurrency(CurrencyType::Gold, 10'000);
  repair.Work();
  Run(2);
  EXPECT_FALSE(mended->IsDamaged());
  EXPECT_LT(Gold(), 10'000);

  // Must be read before melting, which destroys the sword.
  const auto yield = mended->GetMeltResource();
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  ASSERT_TRUE(Put(mended));
  melting.Work();
  Run(2);
  EXPECT_FALSE(Bag().Contains(*mended));
  EXPECT_EQ(Bag().GetAmount(*yield.Asset()), yield.Amount());

  const auto sold = GiveOld();
  // Starts from zero, so that the gold at the end comes from the sale alone.
  Own().SetCurrency(CurrencyType::Gold, 0);
  auto& merchant = *CharCanvasManager::Instance()->OpenPanel("MerchantPanel").Get<MerchantUI>();
  merchant.Object().GetInChildren<Hopper>()->AddItem(sold);
  Run(0.1);
  merchant.Sell();
  EXPECT_FALSE(Bag().Contains(*sold));
  EXPECT_EQ(Gold(), price / 2);
}

TEST_F(OldGear, GemsAreNotLostWhenItIsMeltedOrSold) {
  const auto give = [this] {
    const auto armor = GiveOld();
    armor->GemContainer().TryAddSocket();
    armor->GemContainer().Sockets()[0].TryInsertItem(Make("items/gems/ruby_legendary"));
    return armor;
  };
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  ASSERT_TRUE(Put(give()));
  melting.Work();
  // Checked before time passes, so the gem must be back as soon as the work is done and not only
  // after the animation.
  EXPECT_EQ(Has("items/gems/ruby_legendary"), 1);
  Run(2);

  const auto sold = give();
  auto& merchant = CharCanvasManager::Instance()->OpenPanel<MerchantUI>("MerchantPanel");
  merchant.Object().GetInChildren<Hopper>()->AddItem(sold);
  merchant.Sell();
  EXPECT_TRUE(Bag().Contains(*sold)) << "the player should be asked first";
}

// The bag, merchants and the melting window all use GearComparison to decide which piece is better.
// These tests compare equipment from old versions of the game with present equipment.
class OldGearBesideTodays : public OldGear {
 protected:
  OldGearBesideTodays() { player->Levels().SetLvl(20); }

  // Adds up the modifiers of each stat, since an item may have several for the same one. Might is
  // left out, because old gear lacks it and could otherwise never beat present gear.
  static std::map<StatName, float> GivenBy(const Item& item) {
    std::map<StatName, float> sums;
    for (const StatModifier& each : dynamic_cast<const IEquipable&>(item).GetStatModifiers()) {
      if (each.name != StatName::Might) sums[each.name] += each.Value;
    }
    return sums;
  }
  // Returns whether the item gives at least as much of each stat as the other one.
  static bool Beats(const Item& item, const Item& other) {
    // A stat that the item lacks counts as a loss, while its extra stats are ignored. With 20
    // Damage against 20 Damage and 5 Health, the first doesn't beat the second, but the second
    // beats the first. Equal items beat each other.
    const auto own = GivenBy(item);
    return std::ranges::all_of(GivenBy(other), [&own](const auto& each) {
      const auto same = own.find(each.first);
      return same != own.end() && same->second >= each.second;
    });
  }
  void ExpectFairComparison(const std::shared_ptr<Item>& found, const std::string& name) {
    Equipment& worn = Equipment::Of(*player);
    const auto& old = dynamic_cast<const Armor&>(*found);
    Bag().ForceAddItem(found);
    int worse = 0, better = 0;
    for (const auto& asset : assets.Get<ItemBaseGroup>("loot/pools/gear_1")->ItemBases()) {
      for (int roll = 0; roll < 60; ++roll) {
        const auto made = asset->GetItemInstance();
        auto* todays = dynamic_cast<EquipmentItem*>(made.get());
        // The type is the same for each roll of an asset, so one mismatch rules out the whole
        // asset.
        if (!todays || &todays->EquipmentType() != &old.EquipmentType()) break;
        // Spreads the rolls over four levels. For old gear of level 5, the rolls 0 to 3 get the
        // levels 5 to 8, and then it starts again.
        todays->SetLvl(old.Lvl() + roll % 4);
        const bool isWorse = todays->Lvl() == old.Lvl() && Beats(old, *todays);
        // Skips pairs where each side is ahead in some stat, because no order can be demanded
        // there.
        if (!isWorse && !Beats(*todays, old)) continue;
        Bag().ForceAddItem(made);
        worn.Equip(made);
        ASSERT_TRUE(worn.Contains(*made));
        const int gain = GearComparison::GetGain(worn, old);
        // The gain is that of changing from the present piece to the old one. If the present piece
        // is better, it must not be positive, so a gain of -7 is turned into 7 and passes. Zero is
        // accepted either way.
        EXPECT_GE(isWorse ? gain : -gain, 0)
            << name << " of " << old.GetTotalGearScore() << " against " << asset->key
            << " of level " << todays->Lvl() << " and " << todays->GetTotalGearScore();
        // Swaps the roles. With the old piece worn, the present one must gain exactly what was
        // lost before.
        worn.Equip(found);
        EXPECT_EQ(GearComparison::GetGain(worn, *made), -gain)
            << name << ", compared the other way round";
        ++(isWorse ? worse : better);
        made->Destroy();
      }
    }
    // Guards against a test that passes because hardly any pair was clear enough to compare.
    EXPECT_GT(worse, 5) << name;
    EXPECT_GT(better, 5) << name;
  }
};

TEST_F(OldGearBesideTodays, IsNeverRatedBelowGearWithLowerStats) {
  const auto finds = std::filesystem::path(SOURCE_FOLDER) / "content/legacy_items/finds";
  // Each file in this folder is tested, and its name without the extension is also the last part
  // of its asset key.
  for (const auto& file : std::filesystem::directory_iterator(finds)) {
    const std::string name = file.path().stem();
    ExpectFairComparison(assets.Get<ItemConstructor>("legacy_items/finds/" + name)->GetItemCopy(),
                         name);
  }
}

// Gear from old save files has no Might, the stat that stands for quality. Comparing it with
// present gear must still be fair.
TEST_F(OldGearBesideTodays, IsRatedFairlyWithoutMight) {
  const Armor::Modifiers main{{StatName::Defense, 2.5f, ModifierType::Flat},
                              {StatName::Health, 18, ModifierType::Flat}};
  const Armor::Modifiers special{{StatName::HealthRegen, 1, ModifierType::Flat}};
  ExpectFairComparison(std::make_shared<Armor>("MilitiaHelmet", 2, EquipmentTypeEnum::Helmet, 3,
                                               main, special, false, 0),
                       "a helmet from an older game");
}

}  // namespace
}  // namespace game
