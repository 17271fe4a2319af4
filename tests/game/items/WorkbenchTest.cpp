/*
 * Tests the steps that a workbench takes around one piece of work, with a small bench that charges
 * 50 gold and enchants the placed item. The fixture builds this bench from the real interface and
 * gives the hero some gold. Each test then puts an item into the holder, calls Work, and checks
 * the gold, the button and the cover that lies over the bench during the animation. The new
 * enchantment is drawn only after the animation has ended.
 */
#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/Workbench.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// A workbench that raises the enchantment of an item for 50 gold. The first time it succeeds, the
// second time it fails.
class Whetstone : public Workbench {
 public:
  static void Describe(engine::Description<Whetstone>& d) { d.Base<Workbench>(); }
  int Drawn() const { return drawn; }

 protected:
  // The reason is written before the check, so it is also set for an item that is accepted. Only
  // the returned value tells whether it applies.
  bool Takes(const Item& item, std::string& whyFalse) const override {
    whyFalse = "no edge";
    return dynamic_cast<const IEnchantable*>(&item) != nullptr;
  }
  void Show() override {
    // Remembers what was drawn last, so that a test can tell the moment of the work from the
    // moment when its result is shown.
    drawn = Placed().Enchantment();
    View().workButton->SetInteractable(true);
  }
  Result TryWork() override {
    auto& wallet = PlayerItems::Of(*Player::Current()).Wallet();
    // The gold is taken before the outcome is known, so a failure costs as much as a success,
    // while a refusal costs nothing.
    if (!wallet.TryRemoveCurrency(CurrencyType::Gold, 50)) return Result::Refused;
    if (Placed().Enchantment() == 1) return Result::Failed;
    Placed().Enchant();
    return Result::Succeeded;
  }

 private:
  // Needs a placed item that Takes has accepted. The cast to a reference throws for an item of
  // another kind.
  IEnchantable& Placed() { return dynamic_cast<IEnchantable&>(*PlacedItem()); }
  int drawn = -1;
};
ENGINE_CLASS(Whetstone);

class WorkbenchTest : public RealHeroTest {
 protected:
  WorkbenchTest() {
    object = &engine::MakeTemplate(
                  R"({"from": "interface/items/workbench", "components": {"Whetstone": {}}})")
                  .Create();
    bench = object->Get<Whetstone>();
    holder = object->GetInChildren<ItemHolder>();
    // Pays for exactly two attempts, so the third one is refused.
    Bag().Wallet().AddCurrency(CurrencyType::Gold, 100);
  }
  bool Ready() { return object->Find("Do")->Get<engine::Button>()->Interactable(); }
  bool Covered() { return object->Find("Moment")->IsActive(); }

  engine::SceneObject* object = nullptr;
  Whetstone* bench = nullptr;
  ItemHolder* holder = nullptr;
};

TEST_F(WorkbenchTest, WorksAtOnceAndShowsTheResultAfterwards) {
  auto sword = GiveGear("items/unique/bloodlust_boots");
  holder->TrySetItem(Give("items/resources/wood"));
  EXPECT_EQ(warnings.Last(), "no edge");
  EXPECT_FALSE(Ready());
  holder->TrySetItem(sword);
  EXPECT_TRUE(Ready());

  bench->Work();
  EXPECT_EQ(sword->Enchantment(), 1);
  EXPECT_EQ(Bag().Wallet().Gold(), 50);
  EXPECT_TRUE(Covered());
  EXPECT_EQ(bench->Drawn(), 0);
  bench->Work();  // a second tap during the animation does nothing
  EXPECT_EQ(Bag().Wallet().Gold(), 50);
  Run(1.2);
  EXPECT_FALSE(Covered());
  EXPECT_EQ(bench->Drawn(), 1);

  bench->Work();  // takes the gold, but fails
  EXPECT_EQ(Bag().Wallet().Gold(), 0);
  bench->FinishAnimation();
  EXPECT_FALSE(Covered());
  bench->Work();  // there is no gold left to pay with
  EXPECT_FALSE(Covered());
  EXPECT_TRUE(Ready());
}

TEST_F(WorkbenchTest, ReleasesItsItemWhenItCloses) {
  auto sword = GiveGear("items/unique/bloodlust_boots");
  holder->TrySetItem(sword);
  EXPECT_TRUE(sword->Blocked());
  bench->Work();
  // No time has passed since Work, so the bench closes in the middle of its animation.
  object->SetActive(false);
  EXPECT_FALSE(sword->Blocked());
  object->SetActive(true);
  EXPECT_FALSE(Covered());
  EXPECT_FALSE(Ready());
}

}  // namespace
}  // namespace game
