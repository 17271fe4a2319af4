/*
 * Tests how wallets keep, spend and show money. The first tests use a wallet of their own, while
 * the later ones go through the player's items, where a label shows the balance and the storage
 * passes gold on. Adding gold keeps it between 0 and a billion, whereas crystals may fall below 0
 * as a debt.
 */
#include <limits>

#include "engine/canvas/Label.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

constexpr int lowest = std::numeric_limits<int>::min();
constexpr int highest = std::numeric_limits<int>::max();

struct Wallets : ItemsTest {
  Wallet wallet{"test"};
};

TEST_F(Wallets, KeepBalancesWithinTheirLimits) {
  struct Case {
    CurrencyType currency;
    int before;
    int added;
    int after;
  };
  // A negative amount counts by its size, so -500 adds 500. The size of lowest doesn't fit into an
  // int, nor does 900'000'000 + 2'000'000'000, yet both must end at the limit. Gold that is
  // already above the limit is neither raised nor cut. A sum of -200 gold becomes 0, but crystals
  // keep a negative sum such as -1.
  for (auto [currency, before, added, after] : {
           Case{CurrencyType::Gold, 0, -500, 500},
           Case{CurrencyType::Gold, 999'999'950, 100, 1'000'000'000},
           Case{CurrencyType::Gold, 900'000'000, 2'000'000'000, 1'000'000'000},
           Case{CurrencyType::Gold, 0, lowest, 1'000'000'000},
           Case{CurrencyType::Gold, 1'000'000'001, 5, 1'000'000'001},
           Case{CurrencyType::Gold, -300, 100, 0},
           Case{CurrencyType::Crystals, -300, 1'000, 700},
           Case{CurrencyType::Crystals, lowest, highest, -1},
       }) {
    wallet.SetCurrency(currency, before);
    wallet.AddCurrency(currency, added);
    EXPECT_EQ(wallet.GetCurrency(currency), after) << before << " + " << added;
    // A second wallet of the same name must see the balance at once, as it belongs to the name and
    // not to the object.
    EXPECT_EQ(Wallet("test").GetCurrency(currency), after);
  }
}

TEST_F(Wallets, PayOnlyWhatIsThere) {
  wallet.AddCurrency(CurrencyType::Crystals, 100);
  EXPECT_FALSE(wallet.CanAfford({CurrencyType::Crystals, 101}));
  // CanAfford only asks, so the warning must not appear until TryPay fails.
  EXPECT_EQ(warnings.Last(), "");
  EXPECT_FALSE(wallet.TryPay({CurrencyType::Crystals, 101}));
  EXPECT_EQ(warnings.Last(), "NoMoney");
  EXPECT_TRUE(wallet.TryPay({CurrencyType::Crystals, 100}));
  EXPECT_EQ(wallet.Crystals(), 0);

  // A wallet with a debt can't even pay a price of 0.
  wallet.ForceRemoveCurrency(CurrencyType::Crystals, 300);
  EXPECT_EQ(wallet.Crystals(), -300);
  EXPECT_FALSE(wallet.TryRemoveCurrency(CurrencyType::Crystals, 0));
  // Taking 2'147'483'648 from -300 would leave the range of int, so the balance stops at lowest.
  wallet.ForceRemoveCurrency(CurrencyType::Crystals, lowest);
  EXPECT_EQ(wallet.Crystals(), lowest);

  // From a gold balance above the limit, not even 1 can be taken.
  wallet.SetCurrency(CurrencyType::Gold, 1'000'000'001);
  EXPECT_FALSE(wallet.TryRemoveCurrency(CurrencyType::Gold, 1));
}

TEST_F(Wallets, ShowPrices) {
  Price price{CurrencyType::Crystals, 25'000};
  EXPECT_EQ(price.ToStringNoColor(), "<sprite=1> 25\u00A0000");
  EXPECT_EQ(price.ToString(), "<sprite=1> <color=#00abba>25\u00A0000</color>");
}

TEST_F(Wallets, AreShownOnLabels) {
  auto& shown = *MakeTemplate(R"({'name': 'gold', 'components': {'Label': {},
      'CurrencyInspector': {'CurrencyText': '.', 'CurrencyIcon': true}}})")
                     .Create()
                     .Get<engine::Label>();
  world.Frames(1);
  EXPECT_EQ(shown.Text(), "<sprite=0> 0");
  Items().Wallet().AddCurrency(CurrencyType::Gold, 123'456);
  // The label shows gold, so the crystals must not change it. It is updated within a frame, and
  // 123.456 thousand are rounded to 123.5k.
  Items().Wallet().AddCurrency(CurrencyType::Crystals, 7);
  world.Frames(1);
  EXPECT_EQ(shown.Text(), "<sprite=0> 123.5k");
}

// Money that is put into any of the player's containers goes to the wallet of the bag, from which
// the player pays.
TEST_F(Wallets, TakeMoneyFromAllContainers) {
  EXPECT_TRUE(Items().SharedStorage().TryAddItem(Make("gold", 250)));
  EXPECT_EQ(Items().Wallet().Gold(), 250);
  EXPECT_EQ(Items().SharedStorage().Wallet().Gold(), 0);
  EXPECT_EQ(Show(Items().SharedStorage()), "");
  // The gold must also be saved in the wallet to which it was passed on.
  Restart();
  EXPECT_EQ(Items().Wallet().Gold(), 250);
}

}  // namespace
}  // namespace game
