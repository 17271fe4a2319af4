/*
 * Fills, empties, sorts and enlarges the containers of a hero: the bag, the personal storage and
 * the shared one. Items lie in slots; equal ones unite in a stack, and a slot can refuse an item
 * with a warning. The tests look at the slots through Show, which writes "-" for an empty slot and
 * leaves out those after the last item. Gold and crystals go to the wallet instead, but can be
 * paid together with items. Restart shows whether a state survives saving and loading.
 */
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

using Containers = ItemsTest;

// The arrows unite to 990 + 10 = 1000. Relics don't stack: five at once become a single one, and
// the next takes its own slot. The bound arrows stay apart from the unbound ones.
TEST_F(Containers, StackSimilarItems) {
  EXPECT_TRUE(Bag().TryAddItem(Make("arrow", 990)));
  EXPECT_TRUE(Bag().TryAddItem(Make("relic", 5)));
  EXPECT_TRUE(Bag().TryAddItem(Make("arrow", 10)));
  EXPECT_TRUE(Bag().TryAddItem(Make("relic")));
  auto bound = Make("arrow", 2);
  bound->SetBound(true);
  EXPECT_TRUE(Bag().TryAddItem(bound));
  EXPECT_EQ(Show(Bag()), "arrow 1000, relic 1, relic 1, arrow 2");

  // Adding more arrows than an int can count doesn't overflow: the stack stays at the largest int.
  Bag().ForceAddItem(Make("arrow", 2'147'483'647));
  EXPECT_EQ(Bag().FindItems(Asset("arrow"))[0]->Amount(), 2'147'483'647);
}

TEST_F(Containers, RemoveItemsThatAreUsedUp) {
  Bag().TryAddItem(Make("arrow"));
  struct Counter : engine::Tracked {
    int changes = 0;
    void Count() { ++changes; }
  } counter;
  Bag().ChangedEvent.Add(&counter, &Counter::Count);
  // An amount of 0 also takes the item out of its slot, and listeners hear of a change twice. The
  // list returned by FindItems lives until the end of the statement and keeps the item alive that
  // long.
  Bag().FindItems(Asset("arrow"))[0].get()->SetAmount(0);
  EXPECT_EQ(counter.changes, 2);
  EXPECT_EQ(Show(Bag()), "");
}

TEST_F(Containers, KeepForcedItemsUntilThereIsRoom) {
  // The bag starts with 48 slots, and each relic fills one.
  for (int i = 0; i < 48; ++i) Bag().TryAddItem(Make("relic"));
  EXPECT_FALSE(Bag().TryAddItem(Make("relic")));
  EXPECT_EQ(warnings.Last(), "InventoryIsFull");
  // Gold needs no slot when it is added alone. TryAddItems is stricter: with a full bag it refuses
  // the gold too and leaves the wallet as it was.
  EXPECT_TRUE(Bag().TryAddItem(Make("gold", 250)));
  EXPECT_EQ(Items().Wallet().Gold(), 250);
  EXPECT_FALSE(Bag().TryAddItems({Make("gold", 250)}));
  EXPECT_EQ(Items().Wallet().Gold(), 250);

  auto waiting = Make("dust", 7);
  Bag().ForceAddItem(waiting);
  EXPECT_TRUE(Bag().IsOverflowed());
  // Items that wait for room count as part of the bag, and they are saved with it.
  EXPECT_TRUE(Bag().Contains(*waiting));
  Restart();
  EXPECT_TRUE(Bag().IsOverflowed());
  Bag().Slots()[20].RemoveItem();
  // Emptying a slot doesn't fetch the waiting item at once; that happens in the next frame.
  EXPECT_TRUE(Bag().IsOverflowed());
  world.Frames(1);
  EXPECT_FALSE(Bag().IsOverflowed());
  EXPECT_EQ(Bag().Slots()[20].Item()->Name(), "dust");
}

// 46 relics and a stack of arrows leave one slot free, but two more relics need two. So the three
// arrows, which would have fitted on their stack, aren't added either. With slot 0 emptied there
// is room: 45 + 2 = 47 relics and 5 + 3 = 8 arrows.
TEST_F(Containers, AddAllItemsOrNone) {
  for (int i = 0; i < 46; ++i) Bag().TryAddItem(Make("relic"));
  Bag().TryAddItem(Make("arrow", 5));
  auto added = [this] {
    // Makes new items for each attempt, so the second doesn't depend on what the first did to
    // them.
    return ItemContainer::Items{Make("relic"), Make("arrow", 3), Make("relic")};
  };
  EXPECT_FALSE(Bag().TryAddItems(added()));
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 5);
  Bag().Slots()[0].RemoveItem();
  EXPECT_TRUE(Bag().TryAddItems(added()));
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 8);
  EXPECT_EQ(Bag().GetAmount(Asset("relic")), 47);
}

TEST_F(Containers, PayFromSeveralStacks) {
  int amounts[] = {3, 3, 5};
  for (int i = 0; i < 3; ++i) Bag().Slots()[i * 2].SetItem(Make("arrow", amounts[i]));
  EXPECT_TRUE(Bag().HasItems({}));
  // Demands for the same item are added up: 6 + 6 = 12 is more than the 11 there are, though each
  // alone could be met.
  EXPECT_FALSE(Bag().HasItems({Info("arrow", 6), Info("arrow", 6)}));
  // The dust is missing, so the arrows must stay as well.
  EXPECT_FALSE(Bag().TryRemoveItems({Info("arrow", 2), Info("dust", 1)}));
  EXPECT_FALSE(Bag().TryRemoveItem(Asset("arrow"), 12));
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 11);
  // The stacks are used up from the front: 3 + 3 + 1 = 7, which leaves 4 in the last one.
  EXPECT_TRUE(Bag().TryRemoveItem(Asset("arrow"), 7));
  EXPECT_EQ(Show(Bag()), "-, -, -, -, arrow 4");

  Items().Wallet().AddCurrency(CurrencyType::Gold, 30);
  EXPECT_FALSE(Bag().TryRemoveItems({Info("arrow", 1), Info("gold", 31)}));
  EXPECT_TRUE(Bag().TryRemoveItems({Info("arrow", 1), Info("gold", 30)}));
  EXPECT_EQ(Items().Wallet().Gold(), 0);
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 3);
}

TEST_F(Containers, Sort) {
  for (const auto& item : {Make("arrow", 2), Make("relic"), Make("dust", 1)}) {
    Bag().TryAddItem(item);
  }
  // SetItem puts the stack into slot 9 without uniting it with the first. Sorting then unites 2 +
  // 5 = 7 arrows and closes the gap.
  Bag().Slots()[9].SetItem(Make("arrow", 5));
  Bag().SortByRarity();
  EXPECT_EQ(Show(Bag()), "relic 1, dust 1, arrow 7");
}

TEST_F(Containers, KeepMergedStacksLocked) {
  auto& slots = Bag().Slots();
  auto& chest = Items().PersonalStorage();
  // Four ways to unite two stacks: sorting, dropping one on the other, adding one again, and
  // moving one back from the chest.
  const std::function<void()> ways[] = {[&] { Bag().SortByType(); },
                                        [&] { slots[1].ResolveReplacing(slots[0].Item()); },
                                        [&] {
                                          const auto taken = slots[0].Item();
                                          slots[0].RemoveItem();
                                          Bag().TryAddItem(taken);
                                        },
                                        [&] {
                                          chest.Slots()[0].SetItem(slots[0].Item());
                                          slots[0].RemoveItem();
                                          Bag().PutAllItemsFrom(chest, chest.GetItems());
                                        }};
  for (const auto& unite : ways) {
    // The lock is once on the first stack and once on the second, so it must survive whichever of
    // the two is merged into the other.
    for (const std::size_t locked : {0u, 1u}) {
      for (const std::size_t i : {0u, 1u}) slots[i].SetItem(Make("arrow", 5));
      slots[locked].Item()->SetLocked(true);
      unite();
      ASSERT_EQ(Bag().GetAmount(Asset("arrow")), 10);
      ASSERT_EQ(Bag().GetItems().size(), 1);
      EXPECT_TRUE(Bag().GetItems()[0]->Locked()) << &unite - ways << " " << locked;
      // Clears the bag for the next round. A lock doesn't hinder RemoveAll.
      Bag().RemoveAll(Asset("arrow"));
    }
  }
}

// The shared storage is full with 71 relics and a stack of arrows, until slot 0 is emptied. The
// arrow joins its stack without needing a slot, the oath is refused, the dust takes the free slot,
// and the relic stays behind. What can't be moved doesn't stop what comes after it.
TEST_F(Containers, MoveOnlyItemsThatFit) {
  ItemContainer& shared = Items().SharedStorage();
  for (int i = 0; i < 71; ++i) shared.TryAddItem(Make("relic"));
  shared.TryAddItem(Make("arrow", 4));
  shared.Slots()[0].RemoveItem();
  for (const char* id : {"arrow", "oath", "dust", "relic"}) Bag().TryAddItem(Make(id));
  shared.PutAllItemsFrom(Bag(), Bag().GetItems());
  EXPECT_EQ(warnings.texts, (std::vector<std::string>{"ItemIsBound", "NoRoomForAll"}));
  EXPECT_EQ(shared.GetAmount(Asset("arrow")), 5);
  EXPECT_EQ(shared.Slots()[0].Item()->Name(), "dust");
  EXPECT_EQ(Show(Bag()), "-, oath 1, -, relic 1");
}

TEST_F(Containers, SwapOrMergeDroppedItems) {
  auto& slots = Bag().Slots();
  slots[0].SetItem(Make("arrow", 3));
  slots[1].SetItem(Make("relic"));
  slots[2].SetItem(Make("arrow", 4));
  // Different items change places, equal ones unite: 4 + 3 = 7. A stack dropped on its own slot
  // stays as it is and isn't counted twice.
  slots[1].ResolveReplacing(slots[0].Item());
  EXPECT_EQ(Show(Bag()), "relic 1, arrow 3, arrow 4");
  slots[2].ResolveReplacing(slots[1].Item());
  slots[2].ResolveReplacing(slots[2].Item());
  EXPECT_EQ(Show(Bag()), "relic 1, -, arrow 7");
  EXPECT_EQ(slots[0].Item()->Slot(), &slots[0]);

  // Two items are swapped only if each of them is allowed in the other's slot. The oath is bound to
  // its hero, so it can't go into the shared storage.
  slots[3].SetItem(Make("oath"));
  ItemContainer& shared = Items().SharedStorage();
  shared.Slots()[0].SetItem(Make("dust"));
  slots[3].ResolveReplacing(shared.Slots()[0].Item());
  shared.Slots()[1].ResolveReplacing(slots[3].Item());
  EXPECT_EQ(warnings.texts, std::vector<std::string>(2, "ItemIsBound"));
  EXPECT_EQ(Show(Bag()), "relic 1, -, arrow 7, oath 1");

  // With the setting DivideAsk, a window asks the player how many items of a stack to move.
  struct Dialog : engine::Tracked {
    ItemSlot* from = nullptr;
    void Open(ItemSlot& source, ItemSlot&) { from = &source; }
  } dialog;
  ItemSlot::SplitAskedEvent.Add(&dialog, &Dialog::Open);
  // When asked for, the window opens and the stack doesn't move yet. Otherwise the stack goes over
  // at once and no second question comes, so from still points to slot 2.
  for (bool wants : {true, false}) {
    settings.SetInt("DivideAsk", wants);
    slots[5].ResolveReplacing(slots[2].Item());
    EXPECT_EQ(slots[5].IsEmpty(), wants);
  }
  EXPECT_EQ(dialog.from, &slots[2]);
}

TEST_F(Containers, CanRemoveALimitation) {
  ItemSlot slot;
  const auto dust = Make("dust");
  slot.AddLimitation([](const Item&, std::string&) { return true; });
  // One refusal is enough, whatever the other limitations say, and its text becomes the warning.
  // The returned value is needed to take away just this limitation later.
  const auto closed = slot.AddLimitation([](const Item&, std::string& whyFalse) {
    whyFalse = "closed";
    return false;
  });
  EXPECT_FALSE(slot.CanBePlaced(dust.get(), true));
  EXPECT_EQ(warnings.texts, std::vector<std::string>{"closed"});
  slot.RemoveLimitation(closed);
  EXPECT_TRUE(slot.CanBePlaced(dust.get(), true));
}

TEST_F(Containers, Grow) {
  EXPECT_EQ(Bag().MaxPossibleCapacity(), 72);
  EXPECT_EQ(Items().PersonalStorage().MaxPossibleCapacity(), 240);
  // 9,999 crystals are too few and one more is enough, so the first expansion costs 10,000.
  Items().Wallet().AddCurrency(CurrencyType::Crystals, 9'999);
  EXPECT_FALSE(Bag().TryBuyNextExpansion(*player));
  EXPECT_EQ(warnings.Last(), "NoMoney");
  Items().Wallet().AddCurrency(CurrencyType::Crystals, 1);
  Bag().Slots()[0].SetItem(Make("arrow"));
  // The full bag makes the dust wait. The expansion adds six slots, 48 + 6 = 54, and the next
  // frame puts the dust into the first new one, slot 48.
  for (int i = 1; i < 48; ++i) Bag().Slots()[i].SetItem(Make("relic"));
  Bag().ForceAddItem(Make("dust"));
  EXPECT_TRUE(Bag().TryBuyNextExpansion(*player));
  EXPECT_EQ(Bag().TryGetNextExpansion()->Id, "inv_exp_2");
  world.Frames(1);
  // The first round looks at the bag as it is, the second at the one loaded after Restart.
  for (bool later : {false, true}) {
    EXPECT_EQ(Bag().Slots().size(), 54u) << later;
    EXPECT_EQ(Bag().Slots()[48].Item()->Name(), "dust");
    Restart();
  }
}

}  // namespace
}  // namespace game
