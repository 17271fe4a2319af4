/*
 * Follows pieces of equipment through saving, wear, pricing, changes of level and the bonuses of a
 * set. The content is written by the tests themselves, and new gear has to be registered with
 * itemFiles.Initialize before it can be made. Costs are taken from the bag and its wallet, so
 * several tests compare both before and after a purchase. Save data holds what belongs to the
 * single item, while the rest comes from its asset.
 */
#include "engine/device/Random.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/equipment/EquipmentSet.h"
#include "tests/game/items/GearTest.h"

namespace game {
namespace {

class EquipmentItems : public GearTest {
 protected:
  // Creates gear with a single stat, which is worth 99 points and grows with the gear's level. The
  // price for changing the level is calculated from these points plus 1, so from 100.
  std::shared_ptr<EquipmentItem> MakePriced(int lvl) {
    AddModifier("priced", "Defense", 1, 1);
    // The score is what one point of Defense is worth, so a value of 99 / score makes the stat
    // worth 99 whatever the formula says.
    float score = GetScore(StatName::Defense);
    AddContent("test/modifiers/worth99",
               "{'$class': 'EquipmentStatModifierAsset', 'id': 'worth99', 'statName': "
               "'test/stats/Defense', 'minValue': " +
                   std::to_string(99 / score) + "}");
    AddGear("priced",
            "'baseStatModifiers': ['test/modifiers/worth99'], 'lvl': " + std::to_string(lvl));
    itemFiles.Initialize();
    return MakeGear("priced");
  }
  int Dust() { return Bag().GetAmount(Asset("dust")); }
};

TEST_F(EquipmentItems, ComeBackAsTheyWere) {
  auto item = MakeGear("bow");
  item->SetLvl(7);
  item->SetEnchant(3);
  // The sign of the damage doesn't matter here: the durability goes from 100 to 95.
  item->DealDamage(-5);
  item->SetBound(true);
  item->SetLocked(true);
  // Stops the test if there are fewer modifiers, because the one at index 1 is changed below.
  ASSERT_EQ(item->Stats().additionalStatModifiers.size(), 3);
  std::string saved = item->GetSerializedData();
  auto loaded = std::dynamic_pointer_cast<EquipmentItem>(itemFiles.TryGetItemFromData(saved));
  EXPECT_EQ(loaded->GetSerializedData(), saved);
  EXPECT_EQ(loaded->GetStatModifiers(), item->GetStatModifiers());
  EXPECT_EQ(loaded->CurrentDurability(), 95);
  EXPECT_EQ(loaded->GetSeed(), item->GetSeed());

  // The save data contains a modifier that the game no longer has. Loading removes it from the
  // item.
  EquipmentItemData data = item->GetDataT();
  data.additionalModifiersData[1].id = "gone";
  loaded->SetDataT(data);
  EXPECT_EQ(loaded->Stats().additionalStatModifiers.size(), 2);
}

TEST_F(EquipmentItems, KeepWhetherTheyAreBound) {
  AddGear("oathbow", "'boundByDefault': true");
  itemFiles.Initialize();
  // The saved value is the opposite of the asset's default in both cases, and the saved one must
  // win.
  for (auto [id, b] : {std::pair{"oathbow", 0}, {"bow", 1}}) {
    EquipmentItemData data = MakeGear(id)->GetDataT();
    EXPECT_EQ(data.b, 1 - b);
    data.b = b;
    EXPECT_EQ(itemFiles.GetItem(data)->Bound(), b == 1);
  }
}

TEST_F(EquipmentItems, AreTheSameWithTheSameSeed) {
  const auto& asset = *itemFiles.TryGetItemBase<EquipmentItemBase>("bow");
  // Two generators with the same seed, because a shared one would have moved on after the first
  // item.
  engine::SeededRandom first(3);
  engine::SeededRandom second(3);
  EXPECT_EQ(EquipmentItem(asset, 1, &first).GetSerializedData(),
            EquipmentItem(asset, 1, &second).GetSerializedData());
}

TEST_F(EquipmentItems, GiveNothingWhenBroken) {
  auto item = MakeGear("bow");
  EXPECT_FALSE(item->GetStatModifiers().empty());
  // More damage than there is durability stops at 0. The repair price has to be read before
  // Repair.
  item->DealDamage(1000);
  EXPECT_EQ(item->CurrentDurability(), 0);
  EXPECT_TRUE(item->GetStatModifiers().empty());
  EXPECT_FLOAT_EQ(item->GetRepairPrice(), 352);
  item->Repair();
  EXPECT_FALSE(item->GetStatModifiers().empty());
}

TEST_F(EquipmentItems, HaveHigherPricesTheBetterTheyAre) {
  struct Case {
    int step;
    int price;
  };
  auto bow = MakeGear("bow");
  // Steps 20 and 25 cost the same, so the price no longer rises there.
  for (auto [step, price] :
       {Case{1, 25}, Case{2, 65}, Case{3, 126}, Case{20, 73095}, Case{25, 73095}}) {
    EXPECT_EQ(bow->GetEnchantPrice(step), price) << step;
  }
  // The total is the sum of the single steps: 25 + 65 + 126 = 216 for the first three, which
  // leaves 576 for the fourth and fifth.
  EXPECT_EQ(bow->GetTotalPrice(5), 792);
  EXPECT_EQ(bow->GetNextEnchantPrice(), 25);
  bow->SetEnchant(5);
  EXPECT_EQ(bow->GetTotalResourcesUsed(), 792);
  bow->SetEnchant(bow->MaxEnchantment());
  // At the highest enchantment there is no next step, and the price is 0 instead of an error.
  EXPECT_EQ(bow->GetNextEnchantPrice(), 0);
  bow->Disenchant();
  bow->SetLvl(50);
  // Each further gem socket costs five times as much as the one before.
  EXPECT_EQ(bow->GetNextGemSocketPrice(1), 800);
  EXPECT_EQ(bow->GetNextGemSocketPrice(2), 4000);
  EXPECT_EQ(bow->GetNextGemSocketPrice(3), 20000);
  EXPECT_EQ(bow->GetNextRuneSocketPrice(), 20000);
  EXPECT_EQ(bow->GetPrice(CurrencyType::Gold), 64 * 6 * 10);
  EXPECT_EQ(bow->GetPrice(CurrencyType::Crystals), 128);
  EXPECT_EQ(bow->DisenchantPrice(), 4 * 50 * 50);
  EXPECT_EQ(bow->GetMeltResource().Amount(), 27);
}

TEST_F(EquipmentItems, CanBeRaisedForSubstanceAndLoweredForGold) {
  auto item = MakePriced(10);
  // The item lies in the bag so that it is saved with it and can be found after Restart.
  Bag().ForceAddItem(item);
  EXPECT_EQ(item->GetLevelIncreasementPrice(5).Amount(), 351);
  EXPECT_FALSE(item->TryIncreaseLevels(5, Bag()));
  EXPECT_EQ(item->Lvl(), 10);
  Bag().ForceAddItem(Make("dust", 400));
  EXPECT_TRUE(item->TryIncreaseLevels(5, Bag()));
  EXPECT_EQ(item->Lvl(), 15);
  // 400 - 351 = 49. Melting would give back the 351 that were put in and 1 for the item itself.
  EXPECT_EQ(Dust(), 49);
  EXPECT_EQ(item->GetMeltResource().Amount(), 352);

  // There is no gold yet to pay for lowering the level.
  EXPECT_FALSE(item->TryDecreaseLevels(6, Bag()));
  Bag().Wallet().AddCurrency(CurrencyType::Gold, 100'000);
  // Fifteen levels down from 15 would end at 0. That is refused although there is gold enough, and
  // nothing is paid.
  EXPECT_FALSE(item->TryDecreaseLevels(15, Bag()));
  EXPECT_EQ(Bag().Wallet().GetCurrency(CurrencyType::Gold), 100'000);
  // Goes below the level the item was made with: 15 - 6 = 9. The five bought levels give back
  // their 351 dust, 49 + 351 = 400, and the sixth gives none. The counters end at 0 and don't
  // become negative.
  EXPECT_TRUE(item->TryDecreaseLevels(6, Bag()));
  EXPECT_EQ(item->Lvl(), 9);
  EXPECT_EQ(item->LvlsIncreased(), 0);
  EXPECT_EQ(item->LvlInvested(), 0);
  EXPECT_EQ(Dust(), 400);
  EXPECT_LT(Bag().Wallet().GetCurrency(CurrencyType::Gold), 100'000);
  Restart();
  EXPECT_EQ(Dust(), 400);
  EXPECT_EQ(dynamic_cast<EquipmentItem&>(*Bag().FindItems(Asset("priced"))[0]).Lvl(), 9);
}

TEST_F(EquipmentItems, EarnTheBonusesOfTheirSet) {
  AddContent("test/thorns", R"({'$class': 'PassiveSkillAsset', 'passiveSkill': {
      '$class': 'DecreasedDamage', 'Percent': 10}})");
  for (const char* id : {"a", "b", "c", "d"}) AddGear(id, "'lvl': 1");
  itemFiles.Initialize();
  AddContent("test/set", R"({'$class': 'EquipmentSetAsset', 'name': 'Set',
      'equipmentItemBases': ['test/a', 'test/b', 'test/c', 'test/d', 'test/a'], 'bonuses': [
      {'requiredAmount': 2, 'passiveSkillBase': 'test/thorns'},
      {'requiredAmount': 4, 'passiveSkillBase': 'test/thorns'}]})");
  const auto& asset = *assets.Get<EquipmentSetAsset>("test/set");
  EquipmentSet set(asset);
  auto wear = [&](std::initializer_list<const char*> ids) {
    std::vector<const ItemAsset*> worn;
    for (const char* id : ids) worn.push_back(&Asset(id));
    return set.GetPassives(worn);
  };
  // Two pieces of the same kind count once, even though the set lists "a" twice. With "b" there
  // are two kinds, enough for the first bonus; four kinds earn both, in whatever order they are
  // worn.
  EXPECT_EQ(wear({"a", "a", "bow"}).size(), 0);
  EXPECT_EQ(wear({"a", "a", "b"}).size(), 1);
  auto all = wear({"a", "b", "c", "d"});
  EXPECT_EQ(all.size(), 2);
  EXPECT_EQ(wear({"d", "b", "c", "a"}), all);

  auto worn = Make("a");
  Bag().TryAddItem(worn);
  Worn().Equip(worn);
  std::string text = asset.GetDescriptionFor(*player);
  // What the hero wears is shown in another colour than what is missing. With one piece worn, the
  // bonus for two is still grey.
  EXPECT_NE(text.find("<color=#00ffff>a</color>\n<color=#545454>b</color>"), std::string::npos);
  EXPECT_NE(text.find("<color=#545454>(2): "), std::string::npos);
}

TEST_F(EquipmentItems, HaveFixedModifiersWhenUniqueAndNoneWhenCursed) {
  struct Case {
    const char* subrarity;
    std::size_t modifiers;
  };
  for (auto [subrarity, modifiers] : {Case{"Unique", 1}, Case{"Cursed", 0}}) {
    std::string id = std::string("bow") + subrarity;
    AddContent("test/" + id, "{'$class': 'EquipmentItemBase', 'id': '" + id + "', 'name': '" + id +
                                 "', 'icon': 'any', 'rarity': 'items/rarities/epic', 'subrarity': "
                                 "'items/subrarities/" +
                                 subrarity + R"(',
        'equipmentType': 'items/equipment_types/bow',
        'requiredClasses': 'characters/classes/all', 'randomModifiersAsset': 'test/many',
        'additionalUniqueStatModifiers': [{'statName': 'test/stats/Defense', 'value': 30}]})");
    // AddContent alone doesn't make the item known to itemFiles, so it is added to the list by
    // hand.
    itemFiles.itemAssets.push_back(assets.Get<ItemAsset>("test/" + id));
    itemFiles.Initialize();
    auto item = MakeGear(id);
    // Loading the item's own data must neither double the fixed modifier nor lose it. It comes
    // from the asset, so the save data lists no modifiers. A cursed item has none, although its
    // asset names one.
    item->SetDataT(item->GetDataT());
    EXPECT_EQ(item->GetStatModifiers().size(), modifiers) << id;
    EXPECT_TRUE(item->GetDataT().additionalModifiersData.empty());
  }
}

}  // namespace
}  // namespace game
