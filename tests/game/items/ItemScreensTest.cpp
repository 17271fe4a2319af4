// Tests the screens for items, equipment and skills in the game's real user interface.
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/device/Input.h"
#include "game/foundation/Rarity.h"
#include "game/items/containers/IItemContainer.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/GearComparison.h"
#include "game/items/screens/GoldOffer.h"
#include "game/items/screens/ItemContainerUI.h"
#include "game/items/screens/ItemSelector.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/items/screens/MoneyWindows.h"
#include "game/items/screens/TranslationsBook.h"
#include "game/presentation/widgets/choices/PageButtons.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "game/presentation/widgets/layout/MovingText.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/WindowButton.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/ui/GameUI.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/ui/character/EquipmentUI.h"
#include "game/ui/character/StatsInspector.h"
#include "game/ui/skills/SkillScreen.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

constexpr Language languages[] = {Language::English, Language::Ukrainian, Language::Portuguese,
                                  Language::Spanish, Language::Korean};

// Each test gets a new interface that is connected to the hero. Windows react over time, so tests
// call Run between an action and a check wherever something has to fade, move or refresh first.
class ItemScreens : public RealHeroTest {
 protected:
  ItemScreens() {
    hud = &assets.Get<engine::Template>("interface/hud")->Create();
    hud->Get<GameUI>()->Initialize(*player);
    Run(0.1);
  }

  // Also finds objects that are inactive, so tests can check that something is hidden. A wrong
  // path throws and names itself, instead of leading to a null pointer. The reference is valid
  // only as long as the interface exists.
  engine::SceneObject& At(const std::string& path) {
    auto* found = hud->Find("Screen/" + path);
    if (!found) throw std::runtime_error("there is no " + path);
    return *found;
  }
  std::string Text(const std::string& path) { return At(path).Get<engine::Label>()->Text(); }
  template <class T>
  T& Window() {
    return *UserInterface::GetWindow<T>();
  }
  // Expects each text to fit into its label. Names in a MovingText may be longer, because that
  // scrolls them.
  void ExpectTextsToFit(const engine::SceneObject& screen) {
    // The layout may exceed its label by up to half a unit.
    constexpr float unseen = 0.5f;
    for (const auto* label : screen.GetAllInChildren<engine::Label>(false)) {
      if (label->Text().empty() || label->Object().Parent()->Get<MovingText>()) continue;
      // A positive part means that the text is larger than its label. A text of 102 x 20 in a
      // label of 100 x 24 gives (2, -4), and the larger part, 2, fails the check.
      const engine::Vector2 over = label->TextSize() - label->Rect().Size();
      EXPECT_LE(std::max(over.x, over.y), unseen) << label->Text();
    }
  }
  // The two wallets between which the transfer window moves money: the one in the bag and the one
  // in the personal storage.
  Wallet& Own() { return Bag().Wallet(); }
  Wallet& Stored() { return PlayerItems::Of(*player).PersonalStorage().Wallet(); }

  engine::SceneObject* hud = nullptr;
};

TEST_F(ItemScreens, TheBagShowsRowsForSale) {
  CharCanvasManager::Instance()->OpenBag();
  Run(0.5);
  auto& bag = *At("Character/Inventory").Get<ItemContainerUI>();
  EXPECT_EQ(Text("Character/Inventory/Foot/Pages/Page"), "1/3");
  EXPECT_FALSE(At("Character/Inventory/Expand").IsActive());
  // Two steps lead to the last of the three pages, where the rows for sale are.
  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  // Rows are counted on the page that is shown, so the same number means another row of the bag
  // after a page change.
  auto locked = [this](int row) {
    return At("Character/Inventory/Rows/Row" + std::to_string(row)).IsActive();
  };
  EXPECT_TRUE(locked(1) && locked(4));
  EXPECT_TRUE(At("Character/Inventory/Expand").IsActive());
  Own().AddCurrency(CurrencyType::Crystals, 10'000);
  EXPECT_TRUE(bag.Container()->TryBuyNextExpansion(*player));
  // One purchase unlocks one row: the first is open now, while the second is still locked.
  EXPECT_FALSE(locked(1));
  EXPECT_TRUE(locked(2));
  // When the bag is opened again, it shows its first page, not the last one with the rows of slots
  // for sale: the player is now looking for items.
  CharCanvasManager::Instance()->Close();
  CharCanvasManager::Instance()->OpenPanel("MeltPanel");
  EXPECT_EQ(Text("Character/Inventory/Foot/Pages/Page"), "1/3");
  EXPECT_FALSE(locked(1));
}

TEST_F(ItemScreens, TheBagStaysOnItsPageWhileItHoldsItems) {
  auto& canvas = *CharCanvasManager::Instance();
  const auto page = [this] { return Text("Character/Inventory/Foot/Pages/Page"); };
  canvas.OpenBag();
  auto apple = Make("items/food/apple");
  // Slot 30 lies on the second page, so the apple is out of sight until the page is turned.
  Bag().Slots()[30].SetItem(apple);
  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  canvas.Close();
  canvas.OpenPanel("MeltPanel");
  EXPECT_EQ(page(), "2/3");
  // The bag stays on this page even when its last item was sold: the player may want to put another
  // item there.
  Bag().Slots()[30].SetItem(nullptr);
  Run(0.1);
  EXPECT_EQ(page(), "2/3");
  canvas.OpenBag();
  // Opened by itself, the bag starts at its first page again, as nothing is left on the second.
  EXPECT_EQ(page(), "1/3");

  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  Bag().Slots()[30].SetItem(apple);
  // Sorting moves the apple to the front, so the bag must follow it to the first page.
  At("Character/Inventory").Get<ItemContainerUI>()->SortByType();
  EXPECT_EQ(page(), "1/3");
}

// One finger holds the item while another finger taps the button for the next page.
TEST_F(ItemScreens, AnItemIsCarriedToAnotherPage) {
  CharCanvasManager::Instance()->OpenBag();
  const auto places = At("Character/Inventory/Slots").GetAllInChildren<ItemSlotUI>(false);
  // The slots on the screen are reused for each page. On the second page, place 5 therefore stands
  // for slot onPage + 5 of the bag.
  const std::size_t onPage = places.size();
  const auto apple = Make("items/food/apple"), herb = Make("items/resources/herb");
  // Empties the bag, so that none of the hero's first items lies in a slot that is used below.
  for (const auto& each : Bag().GetItems()) each->Destroy();
  Bag().Slots()[0].SetItem(apple);
  Run(0.5);
  auto& pointers = app.world.Get<engine::PointerRouter>();
  const auto centre = [](const engine::SceneObject& object) {
    const auto& rect = *object.Get<engine::RectTransform>();
    return rect.ToScreen().Point(rect.LocalRect().Center());
  };
  // The item is released over slot 5 of the next page, which holds a herb, and then over slot 7,
  // which is empty.
  for (std::size_t to : {5, 7}) {
    // The first slot of the next page appears at place 0, where the drag began. It holds the herb
    // in the first round and nothing in the second.
    Bag().Slots()[onPage].SetItem(to == 5 ? herb : nullptr);
    pointers.Press(1, centre(places[0]->Object()));
    // Moving away from the start turns the press into a drag before the page changes.
    pointers.Move(1, centre(places[3]->Object()));
    const engine::Vector2 next = centre(At("Character/Inventory/Foot/Pages/Next"));
    // The second finger has its own number, so its press and release must not end the drag of
    // finger 1.
    pointers.Press(2, next);
    pointers.Release(2, next);
    Run(0.1);
    pointers.Release(1, centre(places[to]->Object()));
    Run(0.5);
    EXPECT_EQ(Bag().Slots()[onPage + to].Item(), apple);
    // After the drop, place 0 must show what the new page holds there: the herb in the first
    // round, nothing in the second. The argument true finds the picture of the item even while it
    // is hidden.
    EXPECT_EQ(places[0]->Object().GetInChildren<ItemUI>(true)->Object().IsActive(), to == 5);
    // Goes back to the first page with the apple in slot 0, so that the second round starts like
    // the first.
    At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowPrevious();
    Bag().Slots()[onPage + to].SetItem(nullptr);
    Bag().Slots()[0].SetItem(apple);
    Run(0.5);
  }
}

TEST_F(ItemScreens, ANewWindowCoversOlderWarnings) {
  // Among siblings, the last child is drawn in front, so its name tells what covers the others.
  const auto inFront = [this] { return At("Warning").Parent()->Children().back()->name; };
  GlobalEvents::CallWarning("Your bag is full");
  CharCanvasManager::Instance()->OpenBag();
  EXPECT_EQ(inFront(), "Character");
  GlobalEvents::CallWarning("Your bag is full");
  EXPECT_EQ(inFront(), "Warning")
      << "a warning inside the window covers it, even if it is the same again";
  Window<InteractableItemWindow>().Open();
  EXPECT_EQ(inFront(), "Item") << "the new window covers an unrelated warning";
  GlobalEvents::CallWarning("Your bag is full");
  // The filter lies inside "Character", so this whole screen has to move in front of both the item
  // window and the warning.
  At("Character/Filter").Get<FilterWindow>()->Open({}, {});
  EXPECT_EQ(inFront(), "Character") << "so does a window inside the same screen";
}

TEST_F(ItemScreens, PageButtonsShowWhereBetterGearIs) {
  // The signs are refreshed as time passes, so a short run comes before each look.
  auto better = [this](const char* button) {
    Run(0.1);
    return At("Character/Inventory/Foot/Pages/" + std::string(button) + "/Better").IsActive();
  };
  CharCanvasManager::Instance()->OpenBag();
  auto helmet = Give("items/gear/1/helmet_rare");
  // The helmet is on the page that is shown, so no button needs to point to it.
  EXPECT_FALSE(better("Next"));
  // Takes the helmet out of the slot it was given and puts it on the second page. Then "Next" has
  // the sign on the first page, neither button has it on the second, and "Previous" has it on the
  // third.
  helmet->Slot()->SetItem(nullptr);
  Bag().Slots()[30].SetItem(helmet);
  EXPECT_TRUE(better("Next"));
  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  EXPECT_FALSE(better("Next") || better("Previous"));
  At("Character/Inventory/Foot/Pages").Get<PageButtons>()->ShowNext();
  EXPECT_TRUE(better("Previous"));
  player->Object().Get<Equipment>()->Equip(helmet);
  // The helmet is worn now, so nothing better is left in the bag.
  EXPECT_FALSE(better("Previous"));
}

// The hero levels up to the level that a helmet in the bag needs. From then on, signs point to the
// helmet.
TEST_F(ItemScreens, ANewLevelMarksGearThatCanBeWornNow) {
  auto seen = [this](const std::string& path) {
    Run(0.1);
    return At(path + "/Better").IsActive();
  };
  const std::string next = "Character/Inventory/Foot/Pages/Next";
  CharCanvasManager::Instance()->OpenBag();
  Bag().Slots()[30].SetItem(Make("items/gear/5/helmet_rare"));
  // The helmet is on the second page, but the hero's level is still too low, so neither sign may
  // show. Below, the hero gets exactly the missing experience for each level until level 5 is
  // reached.
  EXPECT_FALSE(seen("Hud/Bag") || seen(next));
  while (player->Lvl() < 5) player->Levels().GiveExp(player->Levels().RequiredExp());
  EXPECT_TRUE(seen("Hud/Bag"));
  EXPECT_TRUE(seen(next));
}

TEST_F(ItemScreens, TheBagsButtonShowsThatItemsWaitForRoom) {
  auto isWaiting = [this] {
    Run(0.1);
    return At("Hud/Bag/Waiting").IsActive();
  };
  while (Bag().FindEmptySlot()) Give("items/gear/1/boots_common");
  // A full bag alone is no reason for the sign. It takes one more item, which has to wait.
  EXPECT_FALSE(isWaiting());
  Give("items/quest/page_of_the_road_book");
  EXPECT_TRUE(isWaiting());
  // The waiting item moves into the slot that has become free, so the sign goes out.
  Bag().Slots()[3].SetItem(nullptr);
  EXPECT_FALSE(isWaiting());
}

TEST_F(ItemScreens, LevelAndExperienceAreShownBesideTheGear) {
  const std::string shown = "Character/Equipment/Experience/";
  player->Levels().SetLvl(12);
  EXPECT_EQ(Text(shown + "Level"), Localize("Lvl") + " 12");
  player->Levels().GiveExp(player->Levels().RequiredExp() / 4);
  // A quarter of the needed experience fills a quarter of the bar. The tolerance covers the
  // rounding of the division.
  EXPECT_NEAR(At(shown + "Bar/Fill").Get<engine::Image>()->FillAmount(), 0.25f, 0.01f);
  EXPECT_THAT(Text(shown + "Bar/Amount"), testing::HasSubstr(" / "));
}

TEST_F(ItemScreens, MovedMoneyNeverExceedsTheLimitOfAWallet) {
  Own().AddCurrency(CurrencyType::Gold, 600'000'000);
  Stored().AddCurrency(CurrencyType::Gold, 700'000'000);
  auto& window = Window<CurrencyTransferWindow>();
  window.Open(Own(), Stored());
  auto& slider = *At("Money/Window/Gold/Slider").Get<engine::Slider>();
  // Asks for all the gold to be moved. A wallet holds at most 1,000,000,000, and the storage
  // already has 700,000,000, so 300,000,000 are moved and the other 300,000,000 stay in the bag.
  slider.SetValue(slider.Max());
  window.Apply();
  EXPECT_EQ(Stored().GetCurrency(CurrencyType::Gold), 1'000'000'000);
  EXPECT_EQ(Own().GetCurrency(CurrencyType::Gold), 300'000'000);
}

TEST_F(ItemScreens, MoneyStaysWhereItIsUntilItIsMoved) {
  Own().AddCurrency(CurrencyType::Crystals, 100);
  Stored().AddCurrency(CurrencyType::Gold, 100);
  // Even with a debt in one wallet, applying the untouched window must not even out the two
  // amounts.
  Own().SetCurrency(CurrencyType::Gold, -500);
  auto& window = Window<CurrencyTransferWindow>();
  window.Open(Own(), Stored());
  window.Apply();
  EXPECT_EQ(Own().Gold(), -500);
  EXPECT_EQ(Stored().Gold(), 100);
  EXPECT_EQ(Own().GetCurrency(CurrencyType::Crystals), 100);
}

TEST_F(ItemScreens, MoneyCanBeTyped) {
  Own().SetCurrency(CurrencyType::Gold, 1000);
  Stored().SetCurrency(CurrencyType::Gold, 250);
  auto& window = Window<CurrencyTransferWindow>();
  auto field = [&](const std::string& whose) -> engine::TextField& {
    return *At("Money/Window/Gold/" + whose).Get<engine::TextField>();
  };
  // Each row gives the field that is edited, the typed text, the expected texts of both fields and
  // the value of the slider. The slider follows the amount in the storage. Both wallets together
  // hold 1250, so 2000 is cut to 1250 and leaves 0. A text without a number changes nothing: the
  // slider stays at 250, and the other field keeps its separator.
  const std::tuple<const char*, const char*, const char*, const char*, int> cases[] = {
      {"Yours", "300", "300", "950", 950},
      {"Others", "2000", "0", "1250", 1250},
      {"Others", "many", "1\u00a0000", "many", 250},
      {"Yours", "1\u00a000", "100", "1150", 1150}};  // "1 000" without its last digit
  for (const auto& [whose, typed, yours, others, slider] : cases) {
    // Nothing is applied, so opening the window again brings back 1000 and 250 for each row.
    window.Open(Own(), Stored());
    field(whose).Focus();
    field(whose).SetText(typed);
    EXPECT_EQ(field("Yours").Text(), yours);
    EXPECT_EQ(field("Others").Text(), others);
    EXPECT_EQ(At("Money/Window/Gold/Slider").Get<engine::Slider>()->Value(), slider);
  }
}

// While the window for splitting a stack is open, the stack and the target slot may change. Even
// then, no item may be lost or doubled.
TEST_F(ItemScreens, ASplitStackIsNeitherLostNorDoubled) {
  auto wood = Give("items/resources/wood", 10);
  ItemSlot& target = Bag().Slots()[40];
  auto& window = Window<MoveItemsWindow>();
  auto& slider = *At("Splitting/Window/Number/Slider").Get<engine::Slider>();

  window.Open(*wood->Slot(), target);
  slider.SetValue(4);
  window.MoveOnClick();
  EXPECT_EQ(wood->Amount(), 6);
  // The 6 that stayed and the 4 that were moved add up to the original 10.
  EXPECT_EQ(Has("items/resources/wood"), 10);

  ItemSlot& other = Bag().Slots()[41];
  window.Open(*wood->Slot(), other);
  // The stack shrinks after the window was opened for its 6 pieces. The move must be dropped,
  // which leaves 2 here and 4 in the first target.
  wood->SetAmount(2);
  window.MoveOnClick();
  EXPECT_TRUE(other.IsEmpty());
  EXPECT_EQ(Has("items/resources/wood"), 6);

  window.Open(*wood->Slot(), other);
  // Another item now occupies the target. It must not be overwritten, and the wood must stay where
  // it is.
  other.SetItem(Make("items/food/apple"));
  window.MoveOnClick();
  EXPECT_EQ(other.Item()->Name(), "Apple");
  EXPECT_EQ(Has("items/resources/wood"), 6);
}

TEST_F(ItemScreens, AWindowThatIsOpenedAgainStays) {
  auto& window = Window<InteractableItemWindow>();
  window.OpenWindow(Give("items/food/apple"), *player);
  Run(0.5);
  window.Close();
  // The window is still fading out when it is opened again.
  Run(0.1);
  window.OpenWindow(Give("items/resources/wood"), *player);
  // Waits until the first fade would have ended. Its end must not hide the window that was opened
  // in the meantime.
  Run(1);
  EXPECT_TRUE(window.IsOpen());
  EXPECT_TRUE(window.Object().IsActive());
}

TEST_F(ItemScreens, DescriptionsOfItemsFitIntoTheirWindow) {
  auto potion = Give("items/potions/small_health_potion", 3);
  // Gives the potion something to heal. The hero has three of them, so some are left to be shown
  // with the cooldown.
  player->Stats().health.DealAbsoluteDamage(20);
  Press(potion, "Consume");  // the button "Consume" now shows the cooldown
  const auto items = {potion, Give("items/books/skill_book_3", 5),
                      Give("items/chests/book_pack", 5), Give("items/unique/devils_toothpick"),
                      Give("items/gear/5/dagger_rare")};
  auto& window = Window<InteractableItemWindow>();
  for (Language language : languages) {
    // The window is opened anew for each item after the language has changed, so its texts are
    // built in that language.
    Settings::CurrentLanguage.SetValue(language);
    for (const auto& item : items) {
      window.OpenWindow(item, *player);
      Run(0.5);
      ExpectTextsToFit(window.Object());
      window.Close();
      Run(0.5);
    }
  }
}

TEST_F(ItemScreens, EverySkillFitsOnItsPage) {
  CharCanvasManager::Instance()->OpenBag();
  Run(0.3);
  At("Character/Skills").SetActive(true);
  auto& page = *At("Character/Skills").GetInChildren<SkillWindow>(true);
  for (const char* hero : {"warrior", "mage", "archer", "rogue", "vagrant"}) {
    // The hero of the test has the skills of a single class, so each class gets a hero of its own,
    // which is removed once its skills were shown.
    auto& other = assets.Get<engine::Template>("characters/players/" + std::string(hero))->Create();
    for (const ClassSkill& each : other.Get<Player>()->ActiveSkillsManager()->ClassSkills()) {
      for (int rank = 1; rank <= each.skill->MaxRank(); ++rank) {
        each.skill->SetRank(rank);
        for (Language language : languages) {
          Settings::CurrentLanguage.SetValue(language);
          page.Open(*each.skill);
          // One short step is enough to lay out the page. There is one for each skill, rank and
          // language, so longer waits would add up.
          Run(0.02);
          ExpectTextsToFit(page.Object());
        }
      }
    }
    other.Destroy();
  }
}

TEST_F(ItemScreens, ARankThatIsTooExpensiveHasAnotherColour) {
  CharCanvasManager::Instance()->OpenBag();
  At("Character/Skills").SetActive(true);
  Run(0.1);
  auto& manager = *player->ActiveSkillsManager();
  Skill& skill = *manager.ClassSkills().front().skill;
  const auto& price = *At("Character/Skills")
                           .GetInChildren<SkillWindow>(true)
                           ->Object()
                           .Find("Buttons/Improve/Price")
                           ->Get<engine::Label>();
  // The page isn't opened again below, so the price must change its colour by itself when the
  // points change.
  manager.ChangePoints(10);
  const engine::Color affordable = price.Color();
  ASSERT_TRUE(manager.TryUpgradeSkill(&skill));
  EXPECT_EQ(price.Text(), "25");
  // The next rank costs 25, more than the points that are left. With 20 more points, the colour
  // must be the first one again.
  EXPECT_NE(price.Color(), affordable);
  manager.AddPoints(20);
  EXPECT_EQ(price.Color(), affordable);
}

TEST_F(ItemScreens, ComplexStatisticsHaveExplanations) {
  player->Levels().SetLvl(60);  // at a high level, the explanations are longest
  CharCanvasManager::Instance()->OpenBag();
  At("Character/Statistics").SetActive(true);
  // Lines that share the same explanation count once.
  std::set<std::string> explained;
  for (auto* line : At("Character/Statistics").GetAllInChildren<StatTranslation>(false)) {
    const auto* hint = line->Object().Find("Hint");
    // Simple statistics have either no hint at all or one that is switched off.
    if (!hint || !hint->IsActive()) continue;
    auto& popup = UserInterface::GenericWindows().GetDefaultWindow();
    hint->Get<engine::Button>()->Click();
    ASSERT_TRUE(popup.IsOpen());
    Run(0.1);
    EXPECT_LT(popup.Object().Find("Window")->Get<engine::RectTransform>()->Height(), 350);
    const std::string text =
        popup.Object().Find("Window/Description")->Get<engine::Label>()->Text();
    // A brace would be left over from a placeholder that wasn't replaced by its value.
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("{")));
    // Explanations show whole numbers only.
    EXPECT_THAT(text, testing::Not(testing::ContainsRegex("[0-9][.][0-9]")));
    explained.insert(text);
    popup.Close();
    // The same popup serves all hints, so it has to finish closing before the next one is clicked.
    Run(0.5);
  }
  // At least damage, attack speed, armour penetration, critical hits, health, defence and blocking
  // must have an explanation.
  EXPECT_GE(explained.size(), 7u);

  auto& line = *At("Character/Statistics").GetInChildren<StatTranslation>(false);
  // A line that showed a statistic can be reused for any name and value. There is no explanation
  // for these, so the hint must go.
  line.SetTranslation("Hits", "12");
  line.UpdateUI();
  EXPECT_EQ(line.Object().Find("Name")->Get<engine::Label>()->Text(), "Hits");
  EXPECT_EQ(line.Object().Find("Value")->Get<engine::Label>()->Text(), "12");
  EXPECT_FALSE(line.Object().Find("Hint")->IsActive());
}

TEST_F(ItemScreens, ReceivedItemsRaiseWindowEvents) {
  struct Listener : engine::Tracked {
    int opened = 0, closed = 0;
    void Open(game::Window&) { ++opened; }
    void Close(game::Window&) { ++closed; }
  } listener;
  auto& window = Window<ItemsReceivedWindow>();
  window.OpenEvent.Add(&listener, &Listener::Open);
  window.CloseEvent.Add(&listener, &Listener::Close);
  window.Open({Make("items/resources/ore")}, false);
  EXPECT_EQ(listener.opened, 1);
  // Opening the window must not raise the event for closing as well.
  EXPECT_EQ(listener.closed, 0);
  window.Close();
  // Gives the window time to close, after which the event must have come exactly once.
  Run(1);
  EXPECT_EQ(listener.closed, 1);
}

TEST_F(ItemScreens, ThrowingAwayTakesTwoPresses) {
  auto wood = Give("items/resources/wood");
  auto& window = Window<InteractableItemWindow>();
  window.OpenWindow(wood, *player);
  window.Delete();
  Run(1.1);  // too late for a second press, so the next one counts as a first press again
  window.Delete();
  // An item that was thrown away has no slot any more, so a slot proves that it is still there.
  EXPECT_TRUE(wood->Slot());
  // A locked item must survive another press, too.
  wood->SetLocked(true);
  window.Delete();
  EXPECT_TRUE(wood->Slot());
}

// The first click turns the button red. A second click that comes too soon for the player to have
// seen this must not throw the item away. But a player who goes on clicking wants to throw it away,
// no matter how fast the clicks are.
TEST_F(ItemScreens, DoubleClicksThrowNothingAwayButManyClicksDo) {
  auto& window = Window<InteractableItemWindow>();
  // The item must vanish between 0.35 and 1 second after the first click, whatever the rhythm.
  // With a pause of 0.34, the click at 0.34 comes too soon and the one at 1.02 would be too late,
  // so the click at 0.68 has to work.
  for (const double pause : {0.1, 0.25, 0.34, 0.5, 0.9}) {
    auto wood = Give("items/resources/wood");
    window.OpenWindow(wood, *player);
    window.Delete();
    double since = 0;
    // The limit of 2 seconds ends the loop if the item is never thrown away. The checks below then
    // fail instead of the test hanging.
    while (wood->Slot() && since < 2) {
      Run(pause);
      since += pause;
      window.Delete();
    }
    EXPECT_GT(since, 0.35) << "clicks every " << pause << " s";
    EXPECT_LT(since, 1) << "clicks every " << pause << " s";
    Run(0.5);
  }
}

TEST_F(ItemScreens, EnterDoesntEquipAnItemThatIsBeingDeleted) {
  auto helmet = GiveGear("items/gear/1/helmet_rare");
  const auto& worn = *player->Object().Get<Equipment>();
  auto& window = Window<InteractableItemWindow>();
  // Pressing and releasing the key happen in separate steps, as they do on a real keyboard.
  auto pressEnter = [this] {
    auto& input = app.world.Get<engine::Input>();
    for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
      input.Push({.kind = kind, .key = engine::Key::Enter});
      Run(0.04);
    }
  };
  window.OpenWindow(helmet, *player);
  Run(0.5);
  // The window now waits for the second press of its button. Until that time is over, Enter must
  // neither equip the helmet nor close the window.
  window.Delete();
  pressEnter();
  EXPECT_TRUE(window.IsOpen());
  EXPECT_FALSE(worn.Contains(*helmet));
  // The first press has expired, so Enter equips the helmet as usual.
  Run(1.1);
  pressEnter();
  EXPECT_TRUE(worn.Contains(*helmet));
}

TEST_F(ItemScreens, AListStaysOnItsPageWhileThatExists) {
  auto& book = *At("Location/Window/Drops").Get<TranslationsBook>();
  At("Location").SetActive(true);
  auto show = [&](int count) {
    TranslationsBook::Shown entries;
    for (int i = 0; i < count; ++i) entries.push_back(Make("items/food/apple"));
    book.Translate(entries);
    return Text("Location/Window/Drops/Pages/Page");
  };
  auto& pages = *At("Location/Window/Drops/Pages").Get<PageButtons>();
  // A page holds 7 tiles: 20 entries fill two pages and leave 6 for the third. That is why tile 6
  // is visible there and tile 7 isn't.
  EXPECT_EQ(show(20), "1 / 3");
  pages.ShowNext();
  pages.ShowNext();
  EXPECT_EQ(Text("Location/Window/Drops/Pages/Page"), "3 / 3");
  EXPECT_TRUE(At("Location/Window/Drops/Tiles/Tile6").IsActive());
  EXPECT_FALSE(At("Location/Window/Drops/Tiles/Tile7").IsActive());
  // With 7 entries, the third page is gone, so the list falls back to the only page it has.
  EXPECT_EQ(show(7), "1 / 1");
  EXPECT_EQ(show(0), "0 / 0");
  EXPECT_FALSE(At("Location/Window/Drops/Tiles/Tile1").IsActive());
  // After an empty list with "0 / 0", the next entries must appear on page 1 again.
  EXPECT_EQ(show(20), "1 / 3");
}

TEST_F(ItemScreens, TheSelectionMovesToTheNearestItem) {
  struct Goods : IItemContainer, engine::Tracked {
    std::vector<std::shared_ptr<Item>> items;
    std::vector<std::shared_ptr<Item>> GetItems() const override { return items; }
  } goods;
  // Each stack has another size, from 1 to 7, so the amount tells which item is meant.
  for (int i = 0; i < 7; ++i) goods.items.push_back(Make("items/food/apple", i + 1));
  auto& window = *assets.Get<engine::Template>("interface/items/selector_window")
                      ->Create(hud->Find("Screen"))
                      .Get<ItemSelectorWindow>();
  std::string chosen;
  window.Open(
      goods,
      [&](const std::shared_ptr<Item>& item) {
        // Takes the item out of the container and reports the change, so that the window updates
        // its tiles and picks another item.
        std::erase(goods.items, item);
        goods.ChangedEvent();
      },
      [&](const Item& item) {
        // The window asks for this text when it selects an item, so chosen always holds the latest
        // selection. The cast throws if the item isn't an ItemInstance.
        return chosen = std::to_string(dynamic_cast<const ItemInstance&>(item).Amount());
      });
  auto* panel = window.Object().Find("Window/Items/Tiles");
  auto take = [&] { window.Object().Find("Window/Chosen/Choose")->Get<WindowButton>()->OnClick(); };
  Run(0.1);
  EXPECT_EQ(chosen, "1");
  // Take item 7, the last one. Item 6 to its left is as near as item 2 above it. The selection must
  // move to item 2.
  panel->Find("Tile7")->Get<SelectableItemTranslation>()->Click();
  // The tiles form rows of five, so item 7 lies in the second row, right below item 2.
  EXPECT_EQ(chosen, "7");
  take();
  EXPECT_EQ(chosen, "2");
  // Six items are left, and taking the last one must close the window.
  for (int i = 0; i < 6; ++i) take();
  EXPECT_FALSE(window.IsOpen());
}

TEST_F(ItemScreens, TheGearScoreHasAColour) {
  const auto& worn = *At("Character/Equipment").Get<EquipmentUI>();
  auto fill = [&](int score) { return worn.GetEquipmentScoreGroup(score).Fill; };
  EXPECT_NEAR(fill(900), 0.5004f, 1e-4f);
  // 1499 is the last score of its group and fills the bar. 1500 starts the next group with an
  // empty bar. Beyond the last group, the bar stays full.
  EXPECT_EQ(fill(1499), 1);
  EXPECT_EQ(fill(1500), 0);
  EXPECT_EQ(fill(1'000'000), 1);
  EXPECT_EQ(worn.GetEquipmentScoreGroup(900).Color, GetColor(Rarity::Uncommon));
  // A negative score belongs to no group, so its colour is fully transparent.
  EXPECT_EQ(worn.GetEquipmentScoreGroup(-1).Color.a, 0);
}

// A tile marks gear that is better than what the hero wears. When the hero puts on better gear, the
// sign must disappear, although the tile still shows the same item.
TEST_F(ItemScreens, BetterGearHasASign) {
  auto& tile = assets.Get<engine::Template>("interface/items/tile")->Create(hud);
  auto hasSign = [&] { return tile.Find("Better")->ActiveSelf(); };
  const auto good = GiveGear("items/gear/1/sword_rare"), best = GiveGear("items/gear/1/sword_epic");
  const auto others = GiveGear("items/gear/1/staff_epic");
  auto& translation = *tile.Get<ItemTranslation>();
  translation.SetTranslation(others.get());
  // Rarity alone earns no sign: the epic staff has none, while the rare sword below has one.
  EXPECT_FALSE(hasSign());
  translation.SetTranslation(good.get());
  EXPECT_TRUE(hasSign());
  // The tile isn't given its item again here, so it has to notice the change of the equipment
  // itself.
  player->Object().Get<Equipment>()->Equip(best);
  EXPECT_FALSE(hasSign());
  translation.SetTranslation(best.get());
  EXPECT_FALSE(hasSign()) << "worn gear has no sign";

  // The hero wears two rings, first an epic and then an uncommon one. A new ring always replaces
  // the first, so a rare ring is no improvement, even though it is better than the second.
  const auto ring = GiveGear("items/gear/1/ring_rare");
  for (const char* key : {"items/gear/1/ring_epic", "items/gear/1/ring_uncommon"}) {
    player->Object().Get<Equipment>()->Equip(GiveGear(key));
  }
  translation.SetTranslation(ring.get());
  EXPECT_FALSE(hasSign());
}

// Tests all sizes in which tiles show gear.
TEST_F(ItemScreens, SignsOnATileDontOverlap) {
  // Gives one sword everything that a tile can mark, so that as many signs as possible compete for
  // the space.
  auto sword = GiveGear("items/unique/breaker");
  sword->SetLvl(1);
  sword->SetEnchant(12);
  sword->SetLocked(true);
  sword->SetBound(true);
  while (sword->GemContainer().CanAddSocket()) sword->GemContainer().TryAddSocket();
  sword->CardContainer().SetEnchantment(
      std::dynamic_pointer_cast<CardItem>(Make("items/cards/bear")));
  for (const char* size : {"42", "46", "52"}) {
    // Puts the tile into a parent of the given size, as its size depends on where it is shown.
    const auto& tile =
        *engine::MakeTemplate(std::string(R"({"components": {"RectTransform": {"sizeDelta": [)") +
                              size + ", " + size + R"(]}},
                                "children": [{"name": "Tile", "from": "interface/items/tile"}]})")
             .Create(hud->Find("Screen"))
             .Find("Tile");
    tile.Get<ItemTranslation>()->SetTranslation(sword.get());
    Run(0.1);
    std::vector<std::pair<std::string, engine::Rect>> marks;
    for (const auto* graphic : tile.GetAllInChildren<engine::Graphic>(false)) {
      const auto& rect = *graphic->Object().Get<engine::RectTransform>();
      const auto* label = dynamic_cast<const engine::Label*>(graphic);
      // Leaves out empty labels, pictures that are switched off, and pictures wider than 20, such
      // as a background, which signs may cover.
      if (label ? label->Text().empty() : !graphic->Enabled() || rect.Width() > 20) continue;
      // For a label, the space of its letters counts and not its whole rectangle, which may be
      // much larger.
      engine::Rect local = label ? label->LaidOut().Bounds(rect.LocalRect()) : rect.LocalRect();
      // Digits leave the lowest quarter of their line empty, so don't count that quarter.
      if (label) local.min.y += local.Height() / 4;
      marks.emplace_back(graphic->Object().name, rect.ToScreen().Bounds(local));
    }
    // The signs are: enchantment, lock, bound item, star, card, three sockets, and better gear.
    EXPECT_EQ(marks.size(), 9u);
    constexpr float unseen = 0.5f;
    for (std::size_t i = 0; i < marks.size(); ++i) {
      // Starting j below i compares each pair once and no sign with itself.
      for (std::size_t j = 0; j < i; ++j) {
        const engine::Rect &one = marks[i].second, &other = marks[j].second;
        // The width and height that two signs share. A negative value is a gap. Signs overlap only
        // if both are positive, so the smaller one decides: 3 and -2 means that they are apart.
        const engine::Vector2 both{
            std::min(one.max.x, other.max.x) - std::max(one.min.x, other.min.x),
            std::min(one.max.y, other.max.y) - std::max(one.min.y, other.min.y)};
        EXPECT_LE(std::min(both.x, both.y), unseen)
            << marks[i].first << " and " << marks[j].first << " at " << size;
      }
    }
  }
}

// Comparing only the gear scores would be wrong, because they don't include the bonuses of a set.
TEST_F(ItemScreens, ComparingGearIncludesBonusesOfSets) {
  player->Levels().SetLvl(20);
  Equipment& worn = *player->Object().Get<Equipment>();
  const auto gauntlets = GiveGear("items/unique/forests_wisdom");
  const auto others = GiveGear("items/gear/1/gauntlets_epic");
  const int alone = GearComparison::GetGain(worn, *gauntlets);
  const auto helmet = GiveGear("items/unique/forests_hope");
  worn.Equip(helmet);
  // Together with the helmet, the gauntlets also bring the bonus of their set, so they gain more
  // than alone.
  EXPECT_GT(GearComparison::GetGain(worn, *gauntlets), alone);
  worn.Equip(gauntlets);
  const int breaksTheSet = GearComparison::GetGain(worn, *others);
  worn.Unequip(helmet);
  // Without the helmet, there is no bonus to lose, so the same change of gauntlets looks better
  // than before.
  EXPECT_LT(breaksTheSet, GearComparison::GetGain(worn, *others));

  // Replacing one piece by another must gain as much as the opposite change loses. Otherwise each
  // of the two could seem better than the other.
  worn.Equip(helmet);
  worn.Equip(GiveGear("items/gear/1/sword_epic"));
  for (int step : {0, 10, 20}) {
    others->SetEnchant(step);
    // The previous round ended with the other gauntlets on, so each round puts the first ones back
    // before it compares.
    worn.Equip(gauntlets);
    const int gain = GearComparison::GetGain(worn, *others);
    worn.Equip(others);
    // Gains are whole numbers, so the two directions may differ by 1 through rounding.
    EXPECT_NEAR(GearComparison::GetGain(worn, *gauntlets), -gain, 1) << step;
  }
}

// Shops and rewards offer gear whose random stats aren't rolled yet. The comparison must leave out
// these stats on the worn piece, too. Otherwise nearly every offered piece would look worse than
// the worn one, and then turn out to be better.
TEST_F(ItemScreens, ComparingGearLeavesOutFutureRandomStats) {
  Equipment& worn = *player->Object().Get<Equipment>();
  worn.Equip(GiveGear("items/gear/1/sword_epic"));
  const ItemAssetInfo another(assets.Get<EquipmentItemBase>("items/gear/1/sword_epic"), 1);
  // Both swords come from the same asset, so once the random stats are left out, nothing
  // distinguishes them.
  EXPECT_EQ(GearComparison::GetGain(worn, *another.GetExample()), 0);

  // The quality of a ring is random, too, so the description of an offered ring must not show it:
  // it would differ each time.
  for (const char* key : {"items/gear/1/ring_common", "items/gear/1/ring_uncommon"}) {
    const ItemAssetInfo ring(assets.Get<EquipmentItemBase>(key), 1);
    std::set<std::string> told;
    // A set keeps equal texts once, so a single entry means that all 20 descriptions were the
    // same.
    for (int i = 0; i < 20; ++i) told.insert(ring.GetExample()->GetDescription());
    EXPECT_EQ(told.size(), 1u) << key;
  }
}

TEST_F(ItemScreens, AFilterRemembersWhatWasChosen) {
  auto& window = *At("Character/Filter").Get<FilterWindow>();
  std::size_t passed = 0;
  auto open = [&] {
    CharCanvasManager::Instance()->OpenBag();
    window.Open({Make("items/food/apple", 20), Make("items/gear/1/sword_rare"),
                 Make("items/resources/wood", 3)},
                [&](const auto& items) { passed = items.size(); });
  };
  auto tick = [&](const std::string& name) -> Tick& {
    return *At("Character/Filter/Window/" + name).Get<Tick>();
  };
  open();
  // Counts the pieces in the stack, while passed below counts stacks.
  EXPECT_EQ(Text("Character/Filter/Window/Kinds/Ticks/Food/Amount"), "20");
  window.Filtrate();
  EXPECT_EQ(passed, 3u);
  tick("Kinds/Ticks/Food").SetValue(false);
  tick("Rarities/Ticks/Rare").SetValue(false);
  window.Filtrate();
  // The apples fail by their kind and the sword by its rarity, which leaves the wood.
  EXPECT_EQ(passed, 1u);
  window.Close();
  // While the window fades out, its button "Move" can still be pressed, but must have no effect.
  passed = 7;
  engine::SceneObject& move = At("Character/Filter/Window/Move");
  ASSERT_TRUE(move.IsActive());
  move.Get<engine::Button>()->Click();
  // Three items were offered, so the filter can't report 7 by itself: the number shows that the
  // click called nothing.
  EXPECT_EQ(passed, 7u);
  // Select "Food" without confirming it. Then create the interface anew, as a restart of the game
  // does: "Food" must still be deselected.
  tick("Kinds/Ticks/Food").SetValue(true);
  // References into the old interface, such as window, must not be used from here on. The function
  // tick still works, because it looks up its path in the current interface each time.
  hud->Destroy();
  Run(0.1);
  hud = &assets.Get<engine::Template>("interface/hud")->Create();
  hud->Get<GameUI>()->Initialize(*player);
  auto& again = *At("Character/Filter").Get<FilterWindow>();
  CharCanvasManager::Instance()->OpenBag();
  again.Open({Make("items/food/apple")}, [](const auto&) {});
  // Only the choice that was confirmed with Filtrate is remembered, not the later tick.
  EXPECT_FALSE(tick("Kinds/Ticks/Food").Selected());
  EXPECT_TRUE(tick("Kinds/Ticks/Gems").Selected());
}

TEST_F(ItemScreens, AFilterShowsWhatIsLeftToMove) {
  Give("items/food/apple", 20);
  Give("items/resources/candle_end", 7);
  CharCanvasManager::Instance()->OpenPanel("PersonalStoragePanel");
  // Opens the filter for the items that can be put into the storage. Filtrate then moves those
  // that pass it.
  At("Character/PersonalStoragePanel/Foot/Put").Get<ItemMoverUI>()->Open();
  const char* amount = "Character/Filter/Window/Kinds/Ticks/Food/Amount";
  EXPECT_NE(Text(amount), "0");
  At("Character/Filter").Get<FilterWindow>()->Filtrate();
  EXPECT_EQ(Has("items/food/apple"), 0);
  EXPECT_EQ(Has("items/resources/candle_end"), 0) << "items of a season are moved like others";
  // The filter must count again after the move instead of showing the old amount.
  EXPECT_EQ(Text(amount), "0");

  while (!Bag().IsOverflowed()) Give("items/gear/1/boots_common");
  // One pair of boots waits because the bag is full. When the others are moved away, it enters the
  // bag, too late to be moved with them.
  At("Character/PersonalStoragePanel/Foot/Put").Get<ItemMoverUI>()->Open();
  At("Character/Filter").Get<FilterWindow>()->Filtrate();
  EXPECT_EQ(Text("Character/Filter/Window/Kinds/Ticks/Equipment/Amount"), "1")
      << "there is room now for the item that has waited";

  // A bound item can't enter the shared storage, so the apple stays in the bag and is still
  // counted.
  Give("items/food/apple")->SetBound(true);
  CharCanvasManager::Instance()->OpenPanel("SharedStoragePanel");
  At("Character/SharedStoragePanel/Foot/Put").Get<ItemMoverUI>()->Open();
  At("Character/Filter").Get<FilterWindow>()->Filtrate();
  EXPECT_EQ(Text(amount), "1");
  EXPECT_EQ(Text("Warning/Text"), Localize("ItemIsBound"));
  EXPECT_EQ(At("Warning").Parent()->Children().back()->name, "Warning")
      << "the warning in front tells the reason";
}

TEST_F(ItemScreens, EachChangeIsShownOnce) {
  auto& game = *hud->Get<GameUI>();
  game.ShowChange("Apple");
  game.ShowChange("Ruby");
  EXPECT_EQ(Text("Changes/Window/Description"), "Apple\n\nRuby\n\n");
  At("Changes").SetActive(false);
  game.ShowChange("Apple");
  // The apple was already announced, so it must not open the closed window again.
  EXPECT_FALSE(At("Changes").IsActive());
}

TEST_F(ItemScreens, GoldCanBeOfferedForCrystals) {
  engine::SceneObject& offer =
      assets.Get<engine::Template>("interface/items/gold_offer")->Create(hud);
  auto& window = *offer.Find("Offer")->Get<BuyGoldPUW>();
  const int gold = Own().GetCurrency(CurrencyType::Gold);
  // Offers 500 gold for 10 crystals. The hero has no crystals, so buying opens the message about
  // missing money, closes the offer and leaves the gold as it was.
  window.OpenWindow(500, 10, 1);
  window.Buy();
  EXPECT_TRUE(offer.Find("NoMoney")->Get<game::Window>()->IsOpen());
  EXPECT_FALSE(window.IsOpen());
  EXPECT_EQ(Own().GetCurrency(CurrencyType::Gold), gold);

  // Exactly the price: after the purchase, no crystals may be left.
  Own().AddCurrency(CurrencyType::Crystals, 10);
  window.OpenWindow(500, 10, 1);
  window.Buy();
  EXPECT_EQ(Own().GetCurrency(CurrencyType::Gold), gold + 500);
  EXPECT_EQ(Own().GetCurrency(CurrencyType::Crystals), 0);
  EXPECT_EQ(offer.Find("Received/Window/Amount")->Get<engine::Label>()->Text(), "500");
}

}  // namespace
}  // namespace game
