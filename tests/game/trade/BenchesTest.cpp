// Tests which items each workbench takes, what it shows, and what its button does.
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/animation/Animator.h"
#include "game/foundation/Rarity.h"
#include "game/items/equipment/Refinements.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/GemInsertionUI.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/benches/Disenchanting.h"
#include "game/trade/benches/EnchanterPanel.h"
#include "game/trade/benches/Enchanting.h"
#include "game/trade/benches/IngredientHolder.h"
#include "game/trade/benches/MeltingUI.h"
#include "game/trade/benches/RefinementPanel.h"
#include "game/trade/benches/Reforging.h"
#include "game/trade/benches/ReforgingSlider.h"
#include "game/trade/benches/Repairing.h"
#include "game/trade/benches/UpgradePanel.h"
#include "game/trade/recipes/Table.h"
#include "tests/Templates.h"
#include "tests/game/trade/BenchTest.h"
#include "tests/game/trade/Fingers.h"

namespace game {
namespace {

// A minimal repairable with a fixed price of 0.6, so that the sum in GetPrice can be tested
// without real gear and its price formula. Repair does nothing, because only the price is asked.
struct Worn : IReapirable {
  float GetRepairPrice() const override { return 0.6f; }
  void Repair() override {}
};

// Each pass puts the sword into the first slot, drags its icon away and lets go. The three ways
// cover a long distance sideways, a slanting one and a short one of only 25 units. The pass ends
// with an empty slot, so that the next one can start with Put again.
TEST_F(BenchTest, DraggingAnItemAwayFromItsSlotReturnsIt) {
  OpenBench<Enchanting>("EnchantPanel");
  Run(0.5);
  const auto sword = GiveGear("items/gear/10/sword_epic");
  auto& pointers = app.world.Get<engine::PointerRouter>();
  const auto& place = *view->itemHolders[0]->Object().Get<engine::RectTransform>();
  // The pointer router is given screen coordinates, so the centre of the slot's local rectangle
  // has to be converted first.
  const engine::Vector2 start = place.ToScreen().Point(place.LocalRect().Center());
  // This reference is taken before an item lies in the slot, and it is used in each pass. So the
  // slot must keep this one tile instead of building a new one for each item.
  auto& tile = *place.Object().GetInChildren<ItemTranslation>(true);
  for (engine::Vector2 way : {engine::Vector2{600, 0}, {40, -150}, {0, 25}}) {
    ASSERT_TRUE(Put(sword));
    const engine::Vector2 there = tile.Object().Position();
    pointers.Press(1, start);
    pointers.Move(1, start + way);
    EXPECT_NE(tile.Object().Position(), there) << "the icon should follow the finger";
    // Moving alone must not give the item back. It stays blocked until the finger is released.
    EXPECT_TRUE(sword->Blocked());
    pointers.Release(1, start + way);
    EXPECT_FALSE(sword->Blocked()) << way.x;
    // Putting the sword in again proves that the slot is free. The icon must then be at its old
    // position, although the drag has moved it.
    ASSERT_TRUE(Put(sword));
    EXPECT_EQ(tile.Object().Position(), there);
    view->itemHolders[0]->TryUnblockCurrentItem();
    Run(0.5);
  }
}

TEST_F(BenchTest, TheRepairPriceIsRoundedForAllItemsTogether) {
  Worn a, b;
  // One item costs 0.6, which becomes 0. Two cost 0.6 + 0.6 = 1.2, which becomes 1. If each price
  // were converted before adding, the sum would be 0 when cutting off the fraction and 2 when
  // rounding to the nearest number.
  EXPECT_EQ(Repairing::GetPrice({&a}), 0);
  EXPECT_EQ(Repairing::GetPrice({&a, &b}), 1);

  auto& repair = OpenBench<Repairing>("RepairPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto boots = GiveGear("items/gear/10/boots_epic");
  EXPECT_FALSE(Put(Give("items/resources/ore")));
  EXPECT_EQ(warnings.Last(), Localize("OnlyArmorCanBeRepaired"));
  // An item of the right kind is still refused while it has no damage.
  EXPECT_FALSE(Put(sword));
  EXPECT_EQ(warnings.Last(), Localize("ItemIsNotDamaged"));
  EXPECT_FALSE(CanWork());

  sword->DealDamage(100);
  boots->DealDamage(50);
  // The boots go into the fourth slot and leave a gap, so the workbench must not stop at the first
  // empty slot.
  EXPECT_TRUE(Put(sword) && Put(boots, 3));
  // For a completely broken piece, GetRepairPrice multiplies 64 for the rarity "epic", 2 for the
  // level, and a fixed factor of 5. The boots have lost only half of their durability, so they cost
  // half.
  const int price = 640 + 320;
  // With one coin too little, nothing may be repaired, not even the sword alone, which the gold
  // would be enough for. The sword also has to stay in its slot, so that the player can try again.
  Own().SetCurrency(CurrencyType::Gold, price - 1);
  repair.Work();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_TRUE(sword->IsBroken() && sword->Blocked());
  Own().SetCurrency(CurrencyType::Gold, price);
  // The gold is exactly enough for one repair. The second press finds nothing left to pay for and
  // must change nothing.
  repair.Work();
  repair.Work();
  EXPECT_EQ(Gold(), 0);
  EXPECT_FALSE(sword->IsDamaged() || boots->IsDamaged());
  // The slots are checked only after two seconds, since the items needn't leave them at the moment
  // of the repair.
  Run(2);
  EXPECT_FALSE(sword->Blocked() || boots->Blocked());

  repair.OpenRepairEquipmentWindow();
  EXPECT_EQ(warnings.Last(), Localize("EquipmentIsNotDamaged"));
}

TEST_F(BenchTest, ContentIsNotifiedOfEachRepair) {
  // The derived template connects repairEvent to the heading and switches it off. So the heading
  // serves as a flag: as long as it is active, the event hasn't come.
  auto& repair = engine::MakeTemplate(R"({
      "from": "interface/benches/repair",
      "components": {"Repairing": {"repairEvent": [{"on": "Heading", "call": "SetActive", "value": false}]}}
  })")
                     .Create();
  auto sword = GiveGear("items/gear/10/sword_epic");
  // There is plenty of gold, so the first press can't fail for lack of money. It has no effect
  // only because the slots are empty.
  Own().SetCurrency(CurrencyType::Gold, 9000);
  repair.Get<Repairing>()->Work();
  EXPECT_TRUE(repair.Find("Heading")->IsActive()) << "the event came although nothing was repaired";
  // One point of damage is enough to make the sword acceptable and the repair a real one.
  sword->DealDamage(1);
  repair.GetInChildren<ItemHolder>()->TrySetItem(sword);
  repair.Get<Repairing>()->Work();
  EXPECT_FALSE(repair.Find("Heading")->IsActive());
}

TEST_F(BenchTest, DisenchantingRefundsMostOfTheCrystals) {
  auto& disenchant = OpenBench<Disenchanting>("DisenchantPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  EXPECT_FALSE(Put(Give("items/resources/ore")));
  EXPECT_EQ(warnings.Last(), Localize("OnlyEquipment"));
  EXPECT_FALSE(Put(sword));
  EXPECT_EQ(warnings.Last(), Localize("OnlyEnchanted"));
  // The slot takes only enchanted equipment, so the enchantment has to be set before Put.
  sword->SetEnchant(1);
  EXPECT_EQ(Disenchanting::GetRefund(*sword), 20);
  EXPECT_TRUE(Put(sword));
  // DisenchantPrice multiplies 4 for the rarity "epic", the level, and a fixed factor of 50.
  Own().SetCurrency(CurrencyType::Gold, 2000);
  // The sword has level 10, so the price is 4 * 10 * 50 = 2000, which is exactly the gold that the
  // hero has.
  disenchant.Work();
  // The enchantment is removed at once, even if the window closes right after the button was
  // pressed.
  CharCanvasManager::Instance()->Close();
  Run(1);
  EXPECT_EQ(sword->Enchantment(), 0);
  EXPECT_EQ(Gold(), 0);
  EXPECT_EQ(Crystals(), 20);
  EXPECT_FALSE(sword->Blocked());

  // The player must confirm that a high enchantment is removed.
  OpenBench<Disenchanting>("DisenchantPanel");
  // The enchantment isn't a factor of the price, so removing +7 costs 2000 again. The gold is 0 at
  // this point, which makes the first press fail before any question.
  sword->SetEnchant(7);
  EXPECT_TRUE(Put(sword));
  disenchant.Work();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_FALSE(Question()) << "no question should come if the player can't pay";
  Own().SetCurrency(CurrencyType::Gold, 2000);
  // With enough gold, the button only asks. The enchantment stays at 7 until the question is
  // answered with a click.
  disenchant.Work();
  EXPECT_EQ(sword->Enchantment(), 7);
  ASSERT_TRUE(Question());
  Question()->Click();
  EXPECT_EQ(sword->Enchantment(), 0);
}

// Each case puts the same sword into a level bench and compares the range of the slider.
// Downgrading offers the levels from 1 to the item's level and starts one below it. Upgrading
// offers those from the item's level to the player's level and starts one above it. If no other
// level is possible, the range shrinks to a single value and the button is off.
TEST_F(BenchTest, TheSliderOffersOnlyPossibleLevels) {
  // The levels of player and item are the input. The slider must then show min, value and max,
  // where value is its position right after the item was put in. For example, a player of level 9
  // with an item of level 30 can't upgrade, and all three are 9.
  struct Case {
    const char* panel;
    int player, item;
    int min, value, max;
    bool canWork;
  };
  auto sword = GiveGear("items/gear/10/sword_epic");
  // Resources and gold are ample, so canWork depends only on the levels.
  Give("items/resources/magic_substance", 9000);
  Own().SetCurrency(CurrencyType::Gold, 9'000'000);
  for (const Case& each : {Case{"DowngradePanel", 40, 30, 1, 29, 30, true},
                           Case{"DowngradePanel", 40, 1, 1, 1, 1, false},
                           Case{"UpgradePanel", 40, 10, 10, 11, 40, true},
                           Case{"UpgradePanel", 40, 20, 20, 21, 40, true},
                           Case{"UpgradePanel", 40, 40, 40, 40, 40, false},
                           Case{"UpgradePanel", 9, 30, 9, 9, 9, false},
                           Case{"UpgradePanel", 50, 30, 30, 31, 50, true}}) {
    player->Levels().SetLvl(each.player);
    sword->SetLvl(each.item);
    auto& levels = OpenBench<LevelBench>(each.panel);
    EXPECT_TRUE(Put(sword));
    auto& slider = *levels.Object().Find("Well/Levels")->Get<ReforgingSlider>();
    EXPECT_EQ(slider.MinValue(), each.min);
    EXPECT_EQ(slider.Value(), each.value);
    EXPECT_EQ(slider.MaxValue(), each.max);
    EXPECT_EQ(CanWork(), each.canWork);
    EXPECT_EQ(levels.Object().Find("Well/Warning")->IsActive(), !each.canWork);
    // One step up and one step down must lead back to the same texts. This works in each case,
    // because the start value either lies below max or the slider can't move at all.
    const std::string shown = Text("Well") + Text("Price");
    slider.IncreaseValue();
    slider.DecreaseValue();
    EXPECT_EQ(Text("Well") + Text("Price"), shown);
    // The slider is moved away from its start value, so that the check after ResetAll and Put
    // would notice a position left over from before.
    slider.DecreaseValue();
    levels.ResetAll();
    EXPECT_TRUE(Put(sword));
    EXPECT_EQ(slider.Value(), each.value) << "the slider should start anew with the item";
    levels.Work();
    // Where no work is possible, the level must stay as it was. The item of level 30 must not fall
    // to 9 just because the slider shows 9.
    EXPECT_EQ(sword->Lvl(), each.canWork ? each.value : each.item);
    Run(2);
    levels.ResetAll();
    // Without an item there is no level to choose, so the slider is hidden.
    EXPECT_FALSE(slider.Object().IsActive());
  }
}

TEST_F(BenchTest, RaisingALevelCostsMagicSubstance) {
  // The player's level limits the upgrade, so it has to be above the sword's level of 10.
  player->Levels().SetLvl(40);
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto& reforge = OpenBench<Reforging>("UpgradePanel");
  EXPECT_TRUE(Put(sword));
  // The hero has no magic substance yet, so this press must fail and name the reason.
  reforge.Work();
  EXPECT_EQ(warnings.Last(), Localize("NotEnoughResources"));
  // The argument is the number of levels to gain, not the target level. Here it is one, from 10 to
  // 11. The hero gets exactly this amount, so nothing may be left afterwards.
  const ItemAssetInfo price = sword->GetLevelIncreasementPrice(1);
  Give("items/resources/magic_substance", price.Amount());
  reforge.Work();
  EXPECT_EQ(sword->Lvl(), 11);
  EXPECT_EQ(Has("items/resources/magic_substance"), 0);
}

TEST_F(BenchTest, AnItemDroppedBesideTheSlotsGoesToTheOneThatItFits) {
  OpenBench<Enchanting>("EnchantPanel");
  // The items are dropped on the workbench itself and not on a slot, so the workbench has to find
  // the slot.
  auto drop = [this](const std::shared_ptr<Item>& item) { Drop(item, *bench); };
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto boots = GiveGear("items/gear/10/boots_epic");
  auto stone = Give("items/resources/chance_stone");
  drop(Give("items/resources/ore"));
  EXPECT_EQ(warnings.Last(), Localize("OnlyEquipment"));
  // The stone comes first, while both slots are empty. It must pass over the equipment slot and
  // land in the second one.
  drop(stone);
  drop(sword);
  EXPECT_EQ(view->itemHolders[0]->Item(), sword);
  EXPECT_EQ(view->itemHolders[1]->Item(), stone);
  // The fitting slot is taken by now. The boots must replace the sword instead of being refused.
  drop(boots);
  EXPECT_EQ(view->itemHolders[0]->Item(), boots);
}

TEST_F(BenchTest, ASocketTakesGemsAndRefusesOtherItems) {
  auto& panel = CharCanvasManager::Instance()->OpenPanel("GemInsertionPanel");
  const auto sword = GiveGear("items/gear/10/sword_epic");
  // A stack of three shows whether a drop uses up one gem or the whole stack.
  const auto gems = std::static_pointer_cast<ItemInstance>(Give("items/gems/ruby_rare", 3));
  panel.GetInChildren<ItemHolder>()->TrySetItem(sword);
  auto& socket = *panel.Find("Sockets/Gem1")->Get<ItemSocketUI>();
  Drop(Give("items/resources/ore"), socket);
  EXPECT_EQ(warnings.Last(), Localize("GemCannotBeInserted"));
  EXPECT_FALSE(Question());

  // The sword has no socket yet, so the drop leads to a question, for which the hero needs enough
  // gold. After the answer and another drop, exactly one of the three gems must be gone.
  Own().SetCurrency(CurrencyType::Gold, 1'000'000);
  Drop(gems, socket);
  ASSERT_TRUE(Question()) << "the workbench should offer the missing socket";
  Question()->Click();
  Run(0.5);
  Drop(gems, socket);
  EXPECT_EQ(gems->Amount(), 2);
  // The ore has caused the same warning before. Without clearing the list, the old text could
  // satisfy the next check.
  warnings.texts.clear();
  Drop(gems, socket);
  EXPECT_EQ(warnings.Last(), Localize("GemCannotBeInserted")) << "the socket is taken";
  EXPECT_EQ(gems->Amount(), 2);
}

TEST_F(BenchTest, ACardNeedsTheRightGear) {
  auto& cards = OpenBench<EnchanterPanel>("EnchantPanel_NEW");
  auto bear = std::dynamic_pointer_cast<CardItem>(Give("items/cards/bear", 3));
  auto dragon = Give("items/cards/dragon");
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto shield = GiveGear("items/gear/10/shield_epic");
  // The card slot refuses a card as long as there is no equipment that it could be compared with.
  EXPECT_FALSE(Put(bear, 1));
  EXPECT_EQ(warnings.Last(), Localize("EquipmentItemFirst"));
  EXPECT_FALSE(Put(bear));
  // The test doesn't fix which equipment the bear fits. It asks the card and takes the sword or
  // the shield, so that it still works if the bear is assigned to the other one.
  const auto& gear = bear->SupportsEquipmentType(sword->EquipmentType()) ? sword : shield;
  EXPECT_TRUE(Put(gear));
  EXPECT_FALSE(Put(Give("items/resources/ore"), 1));
  EXPECT_EQ(warnings.Last(), Localize("OnlyEnchantment"));
  // The equipment lies in its slot now, so the dragon is refused because it doesn't suit this
  // piece.
  EXPECT_FALSE(Put(dragon, 1));
  EXPECT_TRUE(Put(bear, 1));
  // Taking the equipment out of its slot returns the card to the bag, too.
  view->itemHolders[0]->TryUnblockCurrentItem();
  EXPECT_FALSE(bear->Blocked());

  // The states of the animator show whether equipment and card lie in their slots, and when they
  // are combined.
  auto& animator = *cards.Object().Get<engine::Animator>();
  EXPECT_TRUE(animator.IsIn("EquipmentRemoved") && animator.IsIn("CardRemoved"));
  // Both animator states must change together with the slots. "ShowStats" must not come yet,
  // because it belongs to equipment that already holds a card.
  EXPECT_TRUE(Put(gear) && Put(bear, 1));
  EXPECT_TRUE(animator.IsIn("EquipmentPut") && animator.IsIn("CardPut"));
  EXPECT_FALSE(animator.IsIn("ShowStats"));
  // Inserting a card is free: it works although the hero has no gold.
  cards.Work();
  EXPECT_TRUE(animator.IsIn("Enchant"));
  Run(2);
  EXPECT_TRUE(gear->CardContainer().IsEnchanted());
  // One bear of three has moved into the equipment.
  EXPECT_EQ(bear->Amount(), 2);
  EXPECT_FALSE(CanWork());
  // Work is called although CanWork is false, because only the press tells the player the reason.
  // Removing a card costs gold, unlike inserting it.
  cards.Work();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_TRUE(gear->CardContainer().IsEnchanted());
  // By the formula of CardPrice in the FairDeals test, an epic piece of level 10 costs 640 * 2 *
  // 2.5 = 3200, so 9000 is enough.
  Own().SetCurrency(CurrencyType::Gold, 9000);
  EXPECT_TRUE(Put(gear));
  EXPECT_TRUE(animator.IsIn("ShowStats"));
  cards.Work();
  EXPECT_TRUE(animator.IsIn("Disenchant"));
  // The card is removed as soon as the button is pressed, while the animator still plays
  // "Disenchant". The bear goes back to its stack, which has three again.
  EXPECT_FALSE(gear->CardContainer().IsEnchanted());
  EXPECT_EQ(bear->Amount(), 3);
}

TEST_F(BenchTest, NoMoreChanceStonesAreUsedThanNeeded) {
  auto& enchant = OpenBench<Enchanting>("EnchantPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto stones = Give("items/resources/chance_stone", 30);  // each stone adds 10 percent
  // Each slot takes only its own kind: equipment belongs in the first one, stones in the second.
  EXPECT_FALSE(Put(stones));
  EXPECT_FALSE(Put(sword, 1));
  EXPECT_TRUE(Put(sword) && Put(stones, 1));
  Own().SetCurrency(CurrencyType::Crystals, 1'000'000);
  enchant.Work();
  EXPECT_EQ(stones->Amount(), 30) << "the chance is 100 percent without stones";
  enchant.FinishAnimation();
  sword->SetEnchant(6);
  // At each level from 6 to 9, the chance without stones is 100 percent minus 10 per level. So
  // level 6 needs 6 stones, level 7 needs 7, and so on. The stack shrinks from 30 to 24, 17, 9 and
  // 0. With these stones each attempt is certain, so the level must rise in each step.
  for (int step = 6, used = 0; step < 10; ++step) {
    enchant.Work();
    EXPECT_EQ(sword->Enchantment(), step + 1);
    used += step;
    EXPECT_EQ(stones->Amount(), 30 - used);
    enchant.FinishAnimation();
  }
  // 20 is the highest enchantment. The button is off then, but the workbench still shows the
  // item's values.
  sword->SetEnchant(20);
  EXPECT_FALSE(CanWork());
  EXPECT_THAT(Text("Practice"), testing::HasSubstr("+20 (Max)"));
  EXPECT_THAT(Text("Well"), testing::HasSubstr(Localize("Damage")));
}

// The player must confirm an enchantment that will probably fail. Players may try many times in a
// row, so they are asked only once.
TEST_F(BenchTest, AnUnlikelyEnchantmentMustBeConfirmedOnce) {
  auto& enchant = OpenBench<Enchanting>("EnchantPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto stones = Give("items/resources/chance_stone", 10);
  sword->SetEnchant(12);
  // All checks below count in multiples of this price. That holds only because the sword is at 12
  // before each attempt that is paid for.
  const int price = sword->GetNextEnchantPrice();
  EXPECT_TRUE(Put(sword));
  enchant.Work();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_FALSE(Question()) << "no question should come if the player can't pay";

  Own().SetCurrency(CurrencyType::Crystals, 10 * price);
  enchant.Work();
  ASSERT_TRUE(Question());
  // Closing the question means no. Nothing is paid, and the refusal isn't remembered, so the next
  // press asks again.
  Question()->Close();
  EXPECT_EQ(Crystals(), 10 * price);
  enchant.Work();
  ASSERT_TRUE(Question());
  Question()->Click();
  // The click both confirms and starts the attempt. The next press then pays at once, without
  // another question.
  EXPECT_EQ(Crystals(), 9 * price);
  enchant.FinishAnimation();
  enchant.Work();
  EXPECT_EQ(Crystals(), 8 * price);
  enchant.FinishAnimation();

  // With stones, the chance is high enough, so there is no question. Without stones, the player is
  // asked again.
  EXPECT_TRUE(Put(stones, 1));
  enchant.Work();
  EXPECT_EQ(Crystals(), 7 * price);
  enchant.FinishAnimation();
  // The attempt with stones may have raised the sword, so it is set back to 12. The new question
  // must come before any payment, so the crystals stay at seven prices.
  sword->SetEnchant(12);
  enchant.Work();
  EXPECT_EQ(Crystals(), 7 * price);
  EXPECT_TRUE(Question());
}

TEST_F(BenchTest, ThePlayerChoosesHowManyChanceStonesToUse) {
  auto& enchant = OpenBench<Enchanting>("EnchantPanel");
  auto& slider = *enchant.Object().Find("Well/Amount")->Get<ReforgingSlider>();
  auto sword = GiveGear("items/gear/10/sword_epic");
  auto stones = Give("items/resources/chance_stone", 30);  // each stone adds 10 percent
  Own().SetCurrency(CurrencyType::Crystals, 1'000'000);
  EXPECT_TRUE(Put(sword) && Put(stones, 1));
  EXPECT_FALSE(slider.Object().IsActive()) << "the chance is 100 percent without stones";
  // The enchantment changes while the sword lies in its slot. The workbench must notice this and
  // show the new chance, 100 - 4 * 10 = 60 percent.
  sword->SetEnchant(4);
  // The chance is high enough without stones. So the workbench uses stones only if the player asks
  // for them.
  EXPECT_THAT(Text("Price"),
              testing::AllOf(testing::HasSubstr("60%"), testing::Not(testing::HasSubstr("→"))));
  enchant.Work();
  enchant.FinishAnimation();
  EXPECT_EQ(stones->Amount(), 30);
  // The attempt without stones may have succeeded, so the level is set back for the numbers below.
  sword->SetEnchant(4);
  // Four stones raise the chance from 60 to 100 percent, so the price shows both numbers.
  for (int i = 0; i < 4; ++i) slider.IncreaseValue();
  EXPECT_THAT(Text("Price"), testing::AllOf(testing::HasSubstr("60%"), testing::HasSubstr("100%")));
  // The first attempt uses 4 stones and leaves 26. It is certain to succeed, so the sword is at 5
  // and needs 5 stones, which leaves 21. The slider must follow from 4 to 5 by itself, because the
  // player had chosen the full number.
  for (int left : {26, 21}) {
    enchant.Work();
    enchant.FinishAnimation();
    EXPECT_EQ(stones->Amount(), left) << "all useful stones should be used";
  }
  // The sword is at 6 now, so six steps lead from 6 stones down to none. This choice must last for
  // the following attempts, too.
  for (int i = 0; i < 6; ++i) slider.DecreaseValue();
  for (int i = 0; i < 2; ++i) {
    enchant.Work();
    enchant.FinishAnimation();
    EXPECT_EQ(stones->Amount(), 21);
  }
}

TEST_F(BenchTest, TheResultOfAnEnchantmentShowsOnlyAfterTheAnimation) {
  auto& enchant = OpenBench<Enchanting>("EnchantPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  Own().SetCurrency(CurrencyType::Crystals, 1'000'000);
  EXPECT_TRUE(Put(sword));
  // Reads the text at the slots, which is what the player sees, in contrast to the sword's own
  // enchantment.
  const auto tile = [&] { return Text("Holder"); };
  enchant.Work();
  Run(0.3);
  // The sword itself changes at once, since the first enchantment is certain. Only the display has
  // to wait: the result is hidden after 0.3 seconds, visible after 0.7, and the rays are gone
  // after 1.7.
  EXPECT_EQ(sword->Enchantment(), 1);
  EXPECT_FALSE(view->rays->IsActive());
  EXPECT_THAT(tile(), testing::Not(testing::HasSubstr("+1")));
  Run(0.4);
  EXPECT_TRUE(view->rays->IsActive());
  EXPECT_THAT(tile(), testing::HasSubstr("+1"));
  Run(1);
  EXPECT_FALSE(view->rays->IsActive());
  // A successful enchantment locks the item, so that the player doesn't sell or melt it by mistake.
  EXPECT_TRUE(sword->Locked());

  // The displayed gear score must not change before the animation has ended. Otherwise it would
  // reveal the result.
  Equipment& worn = *player->Object().Get<Equipment>();
  player->Levels().SetLvl(10);
  worn.Equip(sword);
  CharCanvasManager::Instance()->SwapInventoryAndEquipment();
  // Lets a short moment pass before reading, so that the label can update. 0.02 seconds are far
  // too short to end the animation.
  const auto score = [&] {
    Run(0.02);
    return hud->Find("Screen/Character/Equipment/Score/Number")->Get<engine::Label>()->Text();
  };
  EXPECT_TRUE(Put(sword));
  // Back at 0, the next attempt is certain again, so the gear score is sure to change.
  sword->SetEnchant(0);
  const std::string before = score();
  enchant.Work();
  // The real score must already differ here. Otherwise the next check would pass even if the label
  // were updated too early.
  EXPECT_NE(std::to_string(worn.GearScore()), before);
  EXPECT_EQ(score(), before);
  Run(0.7);
  EXPECT_EQ(score(), std::to_string(worn.GearScore()));
}

TEST_F(BenchTest, AFailureIsShownEvenIfTheAnimationIsSkipped) {
  auto& enchant = OpenBench<Enchanting>("EnchantPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  Own().SetCurrency(CurrencyType::Crystals, 1'000'000);
  EXPECT_TRUE(Put(sword));
  sword->SetEnchant(12);
  const auto hasFailed = [&] {
    return Text("Practice").find(Localize("NotThisTime")) != std::string::npos;
  };
  // Taps on "Moment" while the animation or its result is shown.
  const auto tap = [&] { enchant.Object().Find("Moment")->Get<engine::Button>()->Click(); };
  enchant.Work();
  ASSERT_TRUE(Question());
  Question()->Click();
  // The failure follows the same times as a success: nothing after 0.3 seconds, the text after
  // 0.7, and it is gone after 2.2. The enchantment stays at 12 and no rays appear.
  Run(0.3);
  EXPECT_FALSE(hasFailed());
  Run(0.4);
  EXPECT_EQ(sword->Enchantment(), 12);
  EXPECT_FALSE(view->rays->IsActive());
  EXPECT_TRUE(hasFailed());
  Run(1.5);
  EXPECT_FALSE(hasFailed());

  // The first tap skips the animation. Further taps close the display of the result, but only after
  // the player has had time to read it.
  enchant.Work();
  Run(0.1);
  // The three taps come 0.06 seconds apart. The first one shows the result early. The other two
  // come so soon after it that they must not close it.
  for (int i = 0; i < 3; ++i) {
    tap();
    Run(0.06);
    EXPECT_TRUE(hasFailed());
  }
  // The result has been visible for about 0.38 seconds now, so this tap may close it, and the
  // workbench is ready again.
  Run(0.2);
  tap();
  EXPECT_FALSE(hasFailed());
  EXPECT_TRUE(CanWork());

  enchant.Work();
  // As long as the window is open, the workbench itself shows the failure, so there is no warning.
  // If the player leaves during the animation, a warning has to tell the result instead.
  EXPECT_EQ(warnings.Last(), "");
  CharCanvasManager::Instance()->Close();
  Run(1);
  EXPECT_EQ(warnings.Last(), Localize("NotThisTime"));
}

// Opens the crafting bench with the herbalist's recipes before each test, without a chosen recipe.
// This happens in the constructor, so it relies on BenchTest being completely set up by its own
// constructor. Tests that need other recipes open another table in the same ui.
class Crafting : public BenchTest {
 protected:
  Crafting() {
    ui = &OpenBench<CraftingUI>("CraftPanel");
    ui->Open(*assets.Get<Table>("recipes/herbalist"));
  }
  // Chooses only from the first tab. Tests that need another tab call ChooseRecipe themselves.
  void Choose(std::size_t row) { ChooseRecipe(*ui, 0, row); }

  CraftingUI* ui;
};

TEST_F(Crafting, CraftingNeedsARecipeItsIngredientsAndItsPrice) {
  EXPECT_FALSE(CanWork());
  Choose(2);  // the great health potion: 6 herbs, 3 dust, 40 gold
  auto herbs = Give("items/resources/herb", 5);
  auto dust = Give("items/resources/magic_dust", 3);
  // Each slot belongs to one ingredient in the order of the recipe, so dust is wrong in the slot
  // for herbs.
  EXPECT_FALSE(Put(dust));
  EXPECT_EQ(warnings.Last(), Localize("WrongIngredient"));
  // Five herbs are refused, since the recipe needs six. Seven are accepted, although one will be
  // left over.
  EXPECT_FALSE(Put(herbs));
  herbs->SetAmount(7);
  EXPECT_TRUE(Put(herbs));
  EXPECT_FALSE(CanWork());
  EXPECT_TRUE(Put(dust, 1));
  EXPECT_TRUE(CanWork());
  // The recipe has only two ingredients, so the third slot takes nothing.
  EXPECT_FALSE(Put(Give("items/resources/ore"), 2));

  ui->Work();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_EQ(herbs->Amount(), 7);
  Own().SetCurrency(CurrencyType::Gold, 40);
  // Selecting the same recipe again keeps the ingredients in their slots.
  Choose(2);
  EXPECT_TRUE(herbs->Blocked());
  // The second press must not craft again. One potion uses 6 of 7 herbs, 3 of 3 dust and all 40
  // gold.
  ui->Work();
  ui->Work();
  EXPECT_EQ(Has("items/potions/great_health_potion"), 1);
  EXPECT_EQ(Gold(), 0);
  EXPECT_EQ(Has("items/resources/magic_dust"), 0);
  EXPECT_EQ(herbs->Amount(), 1);
  Run(2);
  EXPECT_FALSE(CanWork());
  // Another recipe has other slots, so the remaining herb must return to the bag.
  Choose(0);
  EXPECT_FALSE(herbs->Blocked());
}

// Before crafting, the description of new equipment contains only properties that aren't random.
TEST_F(Crafting, ThePreviewShowsNoRandomBonuses) {
  player->Levels().SetLvl(40);
  // The first group of the smith must contain only single pieces of equipment. The cast to a
  // reference below throws on any other kind of result.
  const auto group = assets.Get<Table>("recipes/smith")->GetGroups(*player)[0];
  for (const auto& recipe : group->Elements()) {
    const auto result = recipe->Result();
    const auto& shown = dynamic_cast<const EquipmentItem&>(*result);
    // Unique items are left out, because the rules checked below are meant for ordinary equipment.
    if (shown.ItemAssetT().IsUnique()) continue;
    EXPECT_TRUE(shown.Stats().additionalStatModifiers.empty());
    EXPECT_EQ(shown.Stats().mainStatModifiers.size(), 1);
    EXPECT_EQ(shown.Lvl(), 40);
    EXPECT_THAT(shown.GetDescription(), testing::HasSubstr(Localize("LuckAddsDescription")));
  }
}

// An empty slot shows how many fitting items are in the bag. Locked items, and items that lie in
// other slots, don't count.
TEST_F(Crafting, EmptySlotsShowHowManyIngredientsTheBagHas) {
  ui->Open(*assets.Get<Table>("recipes/smith"));
  ChooseRecipe(*ui, 4, 0);
  // Checks all three slots, since each one must show the same number. The labels of a slot are
  // joined, so it doesn't matter which of them contains the text.
  const auto bagSays = [&](int amount) {
    const auto places = ui->Object().GetAllInChildren<IngredientHolder>();
    EXPECT_EQ(places.size(), 3);
    for (auto* place : places) {
      std::string text;
      for (auto* label : place->Object().GetAllInChildren<engine::Label>()) text += label->Text();
      EXPECT_THAT(text, testing::HasSubstr(Localize("Inventory") + ": " + std::to_string(amount)));
    }
  };
  bagSays(0);
  // Of five swords, the locked one doesn't count, so the slots must show 4.
  Give("items/gear/1/sword_common")->SetLocked(true);
  for (int i = 0; i < 4; ++i) Give("items/gear/1/sword_common");
  Own().SetCurrency(CurrencyType::Gold, 1000);
  ui->UpdateUI();
  bagSays(4);
  // Three of the four swords go into the slots and are used up. One is left, both during the
  // animation and after it.
  FillPlaces(*ui, Bag());
  ui->Work();
  bagSays(1);
  ui->FinishAnimation();
  bagSays(1);
}

// Closes the window that describes an item, and returns the name of that item. Returns an empty
// text if the window isn't open.
std::string Told() {
  auto& window = *UserInterface::GetWindow<InspectableItemWindow>();
  if (!window.IsOpen()) return "";
  window.Close();
  // The label keeps its text after the window has closed, so the name can still be read here.
  return window.Object().Find("Window/Head/Name/Text")->Get<engine::Label>()->Text();
}

TEST_F(Crafting, TappingAnEmptySlotDescribesItsIngredient) {
  // Clears the old warnings first, so an empty result means that this tap caused none.
  const auto tap = [this](std::size_t place) {
    warnings.texts.clear();
    view->itemHolders[place]->OnPointerClick({});
    return warnings.Last();
  };
  EXPECT_EQ(tap(0), "") << "no recipe is chosen yet";
  // An empty event carries no item, as when the player drags the list itself. This must not be
  // taken for a dropped item.
  ui->OnDrop({});
  EXPECT_EQ(warnings.Last(), "") << "the list was only scrolled";
  Drop(Give("items/resources/ore"), *ui);
  ui->Object().Find("Crafted")->Get<ItemHolder>()->OnPointerClick({});
  // The dropped ore and the tap on the result slot must each give this warning once.
  EXPECT_EQ(warnings.texts, std::vector<std::string>(2, Localize("FirstTheRecipe")));
  EXPECT_EQ(Told(), "");
  Choose(0);
  EXPECT_EQ(tap(0), Localize("DragItHere"));
  EXPECT_THAT(Told(), testing::HasSubstr(Make("items/resources/herb")->LocalizedName()));
  const auto herbs = Give("items/resources/herb", 9);
  ASSERT_TRUE(Put(herbs));
  // A tap on a filled slot takes the item out instead of describing it.
  EXPECT_EQ(tap(0), "");
  EXPECT_FALSE(herbs->Blocked());
  EXPECT_EQ(Told(), "");
}

TEST_F(Crafting, TappingAnIconInTheRecipeListDescribesTheItem) {
  for (const char* table : {"recipes/herbalist", "recipes/smith"}) {
    ui->Open(*assets.Get<Table>(table));
    auto& tabs = *ui->Object().GetInChildren<TabsPanel>(true);
    // The number of tabs differs from table to table, so it is taken from the tab panel.
    for (int tab = 0; tab < static_cast<int>(tabs.Object().Children().size()); ++tab) {
      tabs.TrySelectTabOfIndex(tab);
      for (auto* tile : ui->Object().GetAllInChildren<InspectableItemTranslation>(false)) {
        tile->OnPointerClick({});
        // Told also closes the window, so each icon has to open it anew.
        EXPECT_NE(Told(), "");
      }
    }
  }
  EXPECT_FALSE(view->practicePanel->IsActive()) << "looking at an item should select no recipe";
}

TEST_F(Crafting, TheListMarksRecipesThatThePlayerCanCraft) {
  // Returns to the list before reading, because the marks must show what the player has now.
  const auto possible = [&](std::size_t row) {
    ui->OpenRecipesPanel();
    return ui->Object()
        .GetAllInChildren<RecipeUI>(true)[row]
        ->Object()
        .Find("Possible")
        ->IsActive();
  };
  EXPECT_FALSE(possible(2));  // the great health potion: 6 herbs, 3 dust, 40 gold
  const auto herbs = Give("items/resources/herb", 6);
  Give("items/resources/magic_dust", 3);
  EXPECT_FALSE(possible(2));
  Own().SetCurrency(CurrencyType::Gold, 40);
  EXPECT_TRUE(possible(2));
  // The amounts still suffice, but locked herbs can't be used, so the mark must vanish.
  herbs->SetLocked(true);
  EXPECT_FALSE(possible(2));

  // This recipe needs three pieces of the same type.
  ui->Open(*assets.Get<Table>("recipes/smith"));
  ui->Object().GetInChildren<TabsPanel>(true)->TrySelectTabOfIndex(4);
  Own().SetCurrency(CurrencyType::Gold, 1000);
  // These are three pieces, but only two of the same type. The mark comes only with the third
  // sword.
  for (const char* piece : {"sword", "sword", "helmet"}) {
    Give(std::string("items/gear/1/") + piece + "_common");
  }
  EXPECT_FALSE(possible(0));
  Give("items/gear/1/sword_common");
  EXPECT_TRUE(possible(0));
}

// Exactly the ingredients that the player lacks are marked red.
TEST_F(Crafting, TheListMarksMissingIngredients) {
  const auto missing = [&](std::size_t row) {
    ui->OpenRecipesPanel();
    const auto& shown = ui->Object().GetAllInChildren<RecipeUI>(true)[row]->Object();
    int red = 0;
    for (const auto* tile : shown.Find("Of")->GetAllInChildren<ItemTranslation>(false)) {
      // The marks are added up as 0 or 1, so the result is the number of red icons.
      red += tile->Object().Find("Limited")->IsActive();
    }
    return red;
  };
  const auto herbs = Give("items/resources/herb", 6);
  Give("items/resources/magic_dust", 3);
  // The hero has no gold in this test. Even so, nothing is red, because the marks concern only
  // ingredients and not the price.
  EXPECT_EQ(missing(2), 0);
  herbs->SetLocked(true);
  EXPECT_EQ(missing(2), 1);
  Choose(2);
  EXPECT_THAT(Text("Well/Places/Place1"), testing::HasSubstr(Localize("Inventory") + ": 0"));

  // Ingredients that already lie in the slots of the workbench aren't missing.
  ui->Open(*assets.Get<Table>("recipes/smith"));
  for (int i = 0; i < 3; ++i) Give("items/gear/1/sword_common");
  ChooseRecipe(*ui, 4, 0);
  // The swords lie in the slots now and are blocked. The list must still count them.
  FillPlaces(*ui, Bag());
  EXPECT_EQ(missing(0), 0);
}

TEST_F(BenchTest, MeltingReturnsInsertedGemsAndCards) {
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  sword->GemContainer().TryAddSocket();
  sword->GemContainer().Sockets()[0].TryInsertItem(Make("items/gems/ruby_legendary"));
  sword->CardContainer().SetEnchantment(
      std::dynamic_pointer_cast<CardItem>(Make("items/cards/bear")));
  EXPECT_TRUE(Put(sword));
  // This slot holds three rubies of the same kind as the inserted one. They are melted, so the
  // single ruby found afterwards must come from the sword.
  EXPECT_TRUE(Put(Give("items/gems/ruby_legendary", 3), 1)) << "gems can be melted, too";
  melting.Work();
  EXPECT_FALSE(Bag().Contains(*sword));
  EXPECT_EQ(Has("items/gems/ruby_legendary"), 1);
  EXPECT_EQ(Has("items/cards/bear"), 1);
  EXPECT_GT(Has("items/resources/magic_substance"), 0);
}

// Items that can't be melted, such as food, don't appear in the filter window.
TEST_F(BenchTest, TheFilterOffersOnlyItemsThatCanBeMelted) {
  auto& melting = OpenBench<MeltingUI>("MeltPanel");
  Give("items/food/apple", 5);
  Give("items/resources/ore", 7);
  Give("items/resources/chance_stone", 2);
  melting.OpenFilterWindow();
  auto* kinds = CharCanvasManager::Instance()->Object().Find("MeltingFilter/Window/Kinds/Ticks");
  std::string offered;
  for (auto* tick : kinds->GetAllInChildren<FilterUI>(false)) {
    auto* amount = tick->Object().Find("Amount")->Get<engine::Label>();
    // Kinds without a fitting item show 0 and are skipped. The 2 that remain are the chance
    // stones: neither the ore nor the apples are counted.
    if (amount->Text() != "0") offered += tick->Object().name + " " + amount->Text() + " ";
  }
  EXPECT_EQ(offered, "Resources 2 ");
}

TEST_F(Crafting, LockedItemsCannotBeIngredients) {
  Choose(0);
  auto herbs = Give("items/resources/herb", 5);
  // The amount isn't what matters here. The warning must name the lock as the reason.
  herbs->SetLocked(true);
  EXPECT_FALSE(Put(herbs));
  EXPECT_EQ(warnings.Last(), Localize("ItemIsLocked"));
}

TEST_F(BenchTest, ARingIsUpgradedStepByStepUpToTheHighestLevel) {
  auto ring = Give("items/gear/1/ring_rare");
  auto herbs = Give("items/resources/herb");
  // The sums list the cost of the eight steps one by one. The hero gets exactly the total, so a
  // step that costs too much would make a later one fail.
  Give("items/resources/magic_dust", 8 * 8);
  Give("items/resources/ore", 3 + 5 + 8 + 10 + 12 + 16 + 20 + 24);
  Own().SetCurrency(CurrencyType::Gold, 100 + 300 + 800 + 2000 + 4000 + 10'000 + 25'000 + 60'000);
  auto& window = *UserInterface::GetWindow<InteractableItemWindow>();
  auto actions = [&](const std::shared_ptr<Item>& item) {
    InteractableItemWindow::Actions offered;
    // The event lets others add their actions to the list. Herbs get none, and the ring gets one,
    // which opens the upgrade panel.
    InteractableItemWindow::ActionsAskedEvent(item, *player, offered);
    return offered;
  };
  EXPECT_TRUE(actions(herbs).empty());
  window.OpenWindow(ring, *player);
  ASSERT_EQ(actions(ring).size(), 1);
  actions(ring)[0].Action(*player);
  auto& upgrade = *UserInterface::GetWindow<UpgradePanel>();
  auto& button = *upgrade.Object().Find("Window/Buttons/Upgrade")->Get<engine::Button>();
  // These are the levels of the ring after each step, starting from level 1. The panel has to stay
  // open and go on with the new ring, until the last level closes it.
  for (int level : {5, 10, 15, 20, 30, 45, 70, 100}) {
    ASSERT_TRUE(upgrade.IsOpen());
    // The pause separates this click from the previous double click, so that it isn't ignored,
    // too.
    Run(0.6);
    // A double click buys only one upgrade.
    button.OnPointerClick({});
    button.OnPointerClick({});
    EXPECT_EQ(Has("items/gear/" + std::to_string(level) + "/ring_rare"), 1) << level;
  }
  EXPECT_FALSE(upgrade.IsOpen());
  EXPECT_EQ(Has("items/resources/ore") + Has("items/resources/magic_dust") + Gold(), 0);
}

TEST_F(BenchTest, RefinementsAreAddedInTheirOrder) {
  auto& refine = OpenBench<RefinementPanel>("RefinementPanel");
  auto sword = GiveGear("items/gear/10/sword_epic");
  // A sword without the Refinements component has nothing to refine, so the slot refuses it.
  EXPECT_FALSE(Put(sword));
  sword->AddComponent(std::make_shared<Refinements>(*sword, sword->GetSeed()));
  auto& refinements = *sword->GetComponent<Refinements>();
  EXPECT_TRUE(Put(sword));
  EXPECT_FALSE(CanWork());
  auto rows = refine.Object().GetAllInChildren<RefinementTranslation>(true);
  ASSERT_EQ(rows.size(), 4);
  // The second row can't be used before the first one has been filled.
  rows[1]->OnClick();
  EXPECT_FALSE(CanWork());
  rows[0]->OnClick();
  EXPECT_TRUE(CanWork());
  refine.Work();
  refine.FinishAnimation();
  EXPECT_EQ(refinements.RefinementsCount(), 1);
  const int seed = refinements.GetSeedForRefinement(0);
  // Working on the same row again replaces the refinement. The count stays at 1, and only the seed
  // changes.
  refine.Work();
  EXPECT_EQ(refinements.RefinementsCount(), 1);
  EXPECT_NE(refinements.GetSeedForRefinement(0), seed);
}

}  // namespace
}  // namespace game
