/*
 * Plays a customer who sells items to a merchant, buys them back, or melts them at a bench, and
 * checks the gold, the bag and the warnings afterwards. Items go from the bag into the hopper,
 * which blocks them until they are sold, taken away or released by closing the window. Sold items
 * can then be bought back in a separate window. Many steps call Run to let game time pass, because
 * windows and labels are read only after they had time to update.
 */
#include "engine/device/Input.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/WindowButton.h"
#include "game/trade/benches/Enchanting.h"
#include "game/trade/benches/MeltingUI.h"
#include "game/trade/shops/BuyBackWindow.h"
#include "game/trade/shops/Hopper.h"
#include "game/trade/shops/MerchantUI.h"
#include "tests/game/trade/TradeTest.h"

namespace game {
namespace {

class MerchantTest : public TradeTest {
 protected:
  // Empties the bag before the panel opens, so that a test can compare the whole bag with just the
  // items it has given.
  MerchantTest() {
    for (const auto& item : Bag().GetItems()) Bag().RemoveItem(*item);
    merchant = &CharCanvasManager::Instance()->OpenPanel<MerchantUI>("MerchantPanel");
    hopper = merchant->Object().GetInChildren<Hopper>();
    Run(0.1);
  }
  std::string Total() { return merchant->Object().Find("Total")->Get<engine::Label>()->Text(); }
  // Takes the path of a button's object below the panel. The button component itself may sit on a
  // child of that object.
  bool CanPress(const char* button) {
    return merchant->Object().Find(button)->GetInChildren<engine::Button>()->Interactable();
  }

  // Both pointers are borrowed from the open panel, and the fixture doesn't own them.
  MerchantUI* merchant;
  Hopper* hopper;
};

TEST_F(MerchantTest, BuysForHalfThePriceAndSellsBack) {
  EXPECT_FALSE(CanPress("Sell"));
  EXPECT_FALSE(CanPress("Tools/Back"));
  const auto herb = Give("items/resources/herb");      // price 5
  const auto bones = Give("items/resources/bone", 3);  // price 10 each
  const auto kept = Give("items/resources/fang");
  const auto priceless = Give("items/resources/gem_dust");
  kept->SetLocked(true);
  hopper->AddItems({herb, bones, kept});
  EXPECT_EQ(warnings.Last(), Localize("ItemIsLocked"));
  hopper->AddItem(priceless);
  EXPECT_EQ(warnings.Last(), Localize("CannotBeSold"));
  Run(0.1);
  // The herb and the bones are worth 5 + 3 * 10 = 35, and half of this is 17.5, shown as 18. The
  // locked fang and the priceless dust add nothing.
  EXPECT_THAT(Total(), testing::EndsWith(" 18"));

  merchant->Sell();
  Run(0.1);
  EXPECT_EQ(Gold(), 18);
  EXPECT_THAT(Total(), testing::EndsWith(" 0"));
  EXPECT_THAT(Bag().GetItems(), testing::UnorderedElementsAre(kept, priceless));

  EXPECT_TRUE(CanPress("Tools/Back"));
  merchant->OpenBuyBackWindow();
  Run(0.3);
  // Presses Enter twice in a row. That must buy only one item.
  auto press = [&] {
    using enum engine::InputEvent::Kind;
    for (auto kind : {KeyDown, KeyUp, KeyDown, KeyUp}) {
      app.world.Get<engine::Input>().Push({.kind = kind, .key = engine::Key::Enter});
      Run(0.1);
    }
    // This longer pause separates one call of press from the next, so that the next Enter counts
    // as a new purchase.
    Run(0.5);
  };
  press();
  // The herb costs 2, so 18 - 2 = 16 remain. A second purchase within the same double press would
  // have taken more.
  EXPECT_EQ(Gold(), 16);
  EXPECT_TRUE(Bag().Contains(*herb));
  // The bones cost 3 * 10 / 2 = 15, so 14 is one coin short.
  Own().SetCurrency(CurrencyType::Gold, 14);
  press();
  EXPECT_EQ(warnings.Last(), Localize("NoMoney"));
  EXPECT_FALSE(Bag().Contains(*bones));
  // Now the money is exactly enough, and only the full bag can prevent the purchase. The gold must
  // then stay untouched.
  Own().SetCurrency(CurrencyType::Gold, 15);
  FillBag();
  press();
  EXPECT_EQ(Gold(), 15);
}

// Gems and cards are sold together with their gear, and may be worth more than the gear. Taking
// them out before the sale costs gold. So the merchant asks the player what to do.
TEST_F(MerchantTest, AsksBeforeSellingGearWithCardsOrGems) {
  const auto sword = GiveGear("items/gear/10/sword_epic");
  const auto card = std::dynamic_pointer_cast<CardItem>(Make("items/cards/bear"));
  sword->CardContainer().SetEnchantment(card);
  hopper->AddItem(sword);
  const int price = MerchantUI::GetSellingPrice(*sword);
  // Refusing comes first, because accepting removes the sword from the bag and would leave nothing
  // for another round.
  for (const bool sells : {false, true}) {
    merchant->Sell();
    Run(0.5);
    auto* question = app.world.scene.FindFirst<PopupWindow>();
    ASSERT_TRUE(question);
    const auto* text = question->Object().Find("Window/Description")->Get<engine::Label>();
    EXPECT_THAT(text->Text(), testing::HasSubstr(card->LocalizedName()));
    // In both rounds nothing may be paid before the player has answered.
    EXPECT_EQ(Gold(), 0);
    sells ? question->Click() : question->Close();
    Run(0.5);
    EXPECT_EQ(Gold(), sells ? price : 0);
    EXPECT_EQ(Bag().Contains(*sword), !sells);
  }
  EXPECT_TRUE(sword->CardContainer().IsEnchanted())
      << "the card should return when the sword is bought back";
}

TEST_F(MerchantTest, TheFilterLeavesOutGearThatIsBetterThanTheWornGear) {
  const auto better = GiveGear("items/gear/1/sword_epic");
  const auto worse = GiveGear("items/gear/1/boots_common");
  const auto forLater = GiveGear("items/gear/5/boots_common");
  // The two worn rings are one better and one worse than the uncommon ring given below. The worn
  // boots are better than the common boots of the same level.
  for (const char* worn : {"boots_epic", "ring_epic", "ring_common"}) {
    Equipment::Of(*player).Equip(GiveGear(std::string("items/gear/1/") + worn));
  }
  const auto betterThanOne = GiveGear("items/gear/1/ring_uncommon");
  // The filter windows are looked up below the canvas manager, not below the merchant's panel.
  const auto choose = [](const char* filter) {
    CharCanvasManager::Instance()->Object().Find(filter)->Get<FilterWindow>()->Filtrate();
  };
  merchant->MoveFilterItems();
  choose("SellingFilter");
  EXPECT_TRUE(worse->Blocked());
  EXPECT_FALSE(better->Blocked());
  EXPECT_FALSE(betterThanOne->Blocked()) << "it is better than one of the two worn rings";
  EXPECT_FALSE(forLater->Blocked()) << "the player may have bought it for a later level";

  OpenBench<MeltingUI>("MeltPanel").OpenFilterWindow();
  choose("MeltingFilter");
  EXPECT_TRUE(worse->Blocked());
  EXPECT_FALSE(better->Blocked());
  EXPECT_FALSE(betterThanOne->Blocked());
  EXPECT_FALSE(forLater->Blocked());

  // Joins the texts of all warnings, so the comparison at the end also fails if a warning comes
  // twice or another one is added. It hides the fixture's member of the same name.
  struct : engine::Tracked {
    void Note(const std::string& text, const engine::Color&) { log += text; }
    std::string log;
  } warnings;
  GlobalEvents::WarningEvent.Add(&warnings, &decltype(warnings)::Note);
  // After this, the ring and the boots for later remain in the bag. The filter holds back both, so
  // it has nothing to move and must say why.
  worse->Destroy();
  better->Destroy();
  merchant->MoveFilterItems();
  choose("SellingFilter");
  EXPECT_EQ(warnings.log, Localize("BetterGearStays"));
}

TEST_F(MerchantTest, ReleasesAllItemsWhenItsWindowCloses) {
  const auto sword = Give("items/gear/5/sword_rare");
  const auto ring = Give("items/gear/5/ring_rare");
  // The sword is added twice but may lie in the hopper only once, hence two items and not three.
  hopper->AddItems({sword, ring, sword});
  EXPECT_EQ(hopper->GetItems().size(), 2);
  EXPECT_TRUE(sword->Blocked());
  ring->Destroy();
  EXPECT_EQ(hopper->GetItems().size(), 1);
  CharCanvasManager::Instance()->Close();
  Run(0.5);
  EXPECT_FALSE(sword->Blocked());
  EXPECT_TRUE(hopper->GetItems().empty());
  EXPECT_EQ(Gold(), 0);
}

// When the player locks or equips an item that lies at a merchant or workbench, the item must leave
// that place. Otherwise the next tap would sell or melt it.
TEST_F(MerchantTest, ReleasesItemsThatThePlayerLocksOrEquips) {
  for (const bool locks : {true, false}) {
    // The item must be blocked first, which proves that it really lay at the merchant or bench. A
    // failing ASSERT_TRUE leaves only this lambda, not the whole test.
    const auto take = [&](const std::shared_ptr<Item>& item) {
      ASSERT_TRUE(item->Blocked());
      locks ? item->SetLocked(true) : Equipment::Of(*player).Equip(item);
    };
    const auto sword = GiveGear("items/gear/1/sword_epic");
    hopper->AddItem(sword);
    take(sword);
    merchant->Sell();
    // Checks the slot instead of the bag, because the sword stays in the bag when locked but is
    // worn when equipped.
    EXPECT_TRUE(sword->Slot()) << locks;

    const auto boots = GiveGear("items/gear/1/boots_epic");
    auto& melting = OpenBench<MeltingUI>("MeltPanel");
    Put(boots);
    take(boots);
    melting.Work();
    EXPECT_TRUE(boots->Slot()) << locks;
    // The melting bench has replaced the merchant's panel, so the next round needs it opened
    // again.
    CharCanvasManager::Instance()->OpenPanel("MerchantPanel");
  }
  const auto ring = GiveGear("items/gear/1/ring_epic");
  OpenBench<Enchanting>("EnchantPanel");
  Put(ring);
  ring->SetLocked(true);
  EXPECT_TRUE(ring->Blocked()) << "enchanting doesn't use it up, so it may stay";
}

TEST(SoldItemsTest, TheOldestAreForgotten) {
  SoldItemContainer sold(2);
  const std::vector<std::shared_ptr<Item>> none(3);
  // Null items will do, because only their number is checked. Three go into a container for two,
  // and two remain.
  for (const auto& each : none) sold.AddItem(each);
  EXPECT_EQ(sold.Count(), 2);
}

TEST_F(MerchantTest, TheBuyBackWindowSellsItemsOneByOne) {
  auto& window = *assets.Get<engine::Template>("interface/shops/buy_back_window")
                      ->Create(hud->Find("Screen"))
                      .Get<BuyBackWindow>();
  const auto herb = Make("items/resources/herb");
  window.Add(herb);
  window.Open();
  // The player has no gold yet, so this attempt must fail and leave the herb in the window for the
  // purchase below.
  window.BuyItemBack(herb);
  EXPECT_FALSE(Bag().Contains(*herb));
  Own().SetCurrency(CurrencyType::Gold, 2);
  // Selecting the item brings up its item window, and the button in there makes the purchase. The
  // 2 gold are exactly the price.
  window.Object().GetInChildren<SelectableItemTranslation>()->Click();
  window.Object().GetInChildren<ItemWindow>()->Object().GetInChildren<WindowButton>()->OnClick();
  EXPECT_TRUE(Bag().Contains(*herb));
  EXPECT_EQ(Gold(), 0);
  EXPECT_TRUE(window.SoldItems().empty());
}

}  // namespace
}  // namespace game
