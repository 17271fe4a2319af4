// Tests deprecated loot classes, which no content file uses at present.
#include "engine/content/Describe.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/IAdditionalDrops.h"
#include "game/loot/deprecated/DropGroups.h"
#include "game/loot/deprecated/LootGroups.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// Builds objects from JSON templates whose components are old loot classes, and checks what they
// roll and what they list as possible drops. TestDropper collects the drops that register with it
// in their order of arrival, so that a test can roll each of them by its index. Names() joins the
// items into one string, which compares their number and order at once.
class TestDropper : public engine::Component, public IDropper {
 public:
  // Not owned: the pointers are valid only as long as the added drops exist.
  std::vector<IAdditionalDrops*> drops;
  void AddDrops(IAdditionalDrops& added) override { drops.push_back(&added); }

  static void Describe(engine::Description<TestDropper>&) {}
};
// Lets templates name this class as a component.
ENGINE_CLASS(TestDropper);

class OlderLoot : public ItemsTest {
 protected:
  static std::string Names(const std::vector<engine::Ref<ItemAsset>>& items) {
    std::string names;
    for (const auto& item : items) names += item->Name() + " ";
    return names;
  }
};

TEST_F(OlderLoot, RealmsAddTheirDrops) {
  auto* dropper = MakeTemplate(R"({'components': {'TestDropper': {},
      'AdditionalDropsIndependent': {'dropper': '.', 'scale': 'DontScaleWithDifficulty', 'drops': [
        {'element': 'test/arrow', 'chance': 100}, {'element': 'test/dust', 'chance': 0},
        {'element': 'test/relic', 'chance': 100}]},
      'AdditionalDropsIndependent#2': {'dropper': '.', 'drops': [{'element': 'test/arrow'}]},
      'AdditionalDropsWeightables': {'dropper': '.', 'drops': [
        {'element': 'test/dust', 'weight': 0}, {'element': 'test/relic', 'weight': 5}]},
      'AdditionalDropsWeightables#2': {'dropper': '.'}}})")
                      .Create()
                      .Get<TestDropper>();
  // The indices below need all four, so stop here if one is missing.
  ASSERT_EQ(dropper->drops.size(), 4u);
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(Names(dropper->drops[0]->Roll(*player)), "arrow relic ");
    // The chance of these drops depends on the difficulty of the location. There is no location
    // here, so nothing drops.
    EXPECT_EQ(Names(dropper->drops[1]->Roll(*player)), "");
    // Weighted drops give one element per roll, unlike independent ones, which are each tried by
    // their own chance.
    EXPECT_EQ(dropper->drops[2]->Roll(*player).size(), 1u);
    // Without a list of drops, the result is empty.
    EXPECT_EQ(Names(dropper->drops[3]->Roll(*player)), "");
  }
}

TEST_F(OlderLoot, GroupsWithoutAChanceGiveTheirFirstElement) {
  auto& object = MakeTemplate(R"({'components': {
      'QualityGroupOfDropGroups': {'chanceables': [
        {'element': 'common', 'chance': 0}, {'element': 'rare', 'chance': 0}]},
      'DropTemplate': {'chanceableDropGroups': [{'element': 'common'}, {'element': 'rare'}]}},
      'children': [
        {'name': 'common', 'components': {'ItemBasesGroup': {'itemBases': ['test/arrow']}}},
        {'name': 'rare', 'components': {'WeightGroupOfItemBases': {'chanceables': [
          {'element': 'test/relic', 'chance': 3}]}}}]})")
                     .Create();
  auto* group = object.Get<DropV3::QualityGroupOfDropGroups>();
  // With both chances at 0, no element can win, so the group falls back to the first, whose only
  // item is the arrow.
  EXPECT_EQ(group->GetItemBase(1)->Name(), "arrow");
  // The relic comes up although its chance is only 3, as nothing else is in the group.
  EXPECT_EQ(object.Find("rare")->Get<DropV3::DropGroup>()->GetItemBase(1)->Name(), "relic");
  EXPECT_EQ(Names(object.Get<DropV3::DropTemplate>()->PossibleDrops()), "arrow relic ");
}

TEST_F(OlderLoot, TablesAreMadeForOnePlayer) {
  auto* table = MakeTemplate(R"({'components': {'LootTableTemplate': {},
      'SimpleLootGroupTemplate': {'chance': 30, 'itemAssets': ['test/arrow', 'test/dust']}}})")
                    .Create()
                    .Get<DropV4::LootTableTemplate>();
  EXPECT_EQ(Names(table->GetItemAssets()), "arrow dust ");
  const DropV4::LootTable made = table->GetInstance(*player);
  ASSERT_EQ(made.groups.size(), 1u);
  // Casting to a reference throws if the group has another type, which fails the test.
  const auto& group = dynamic_cast<const DropV4::LootGroup&>(*made.groups[0]);
  EXPECT_EQ(group.Chance, 30);
  // The template sets no boosters, so this is the default.
  EXPECT_EQ(group.Boosters, DropV4::Boosters::QuantityAndQuality);
}

TEST_F(OlderLoot, PossibleDropsOfAMonsterCanBeListed) {
  const auto& monster = MakeTemplate(R"({'components': {'AdditionalIndependentDropsGroup': {
      'drops': [{'key': 1, 'value': {'itemBase': 'test/dust'}}]}}})")
                            .CreateAsleep();
  EXPECT_EQ(Names(monster.Get<DeathDrops>()->ItemAssets()), "dust ");
}

}  // namespace
}  // namespace game
