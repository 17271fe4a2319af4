/*
 * Checks how worn gear moves between the bag and the equipment, and what it gives its wearer. Find
 * makes a hat and puts it into the bag, and Equip then moves it to a matching slot, sending any
 * replaced piece back. The worn hats feed the player's defence, gear score and passive skills, and
 * hits or death wear them down. Restart stands between saving and loading, so what is checked
 * after it must have come from the save.
 */
#include "engine/device/Random.h"
#include "game/items/equipment/Equipment.h"
#include "tests/game/items/Hat.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// The assets must be added before Initialize is called. The test of restarts does the same when it
// adds the laurel later.
class Wearers : public ItemsTest {
 protected:
  Wearers() {
    AddHat("hat", "helmet");
    AddHat("crown", "helmet", "'lvl': 12");
    AddHat("staff", "staff");
    AddHat("boots", "boots");
    AddHat("tiara", "helmet", "'onlyFor': 'Mage'");
    AddHat("amulet", "artifact");
    itemFiles.Initialize();
  }
  // Lists the slots in order, with "-" for an empty one, and cuts off the empty slots at the end.
  // If nothing is worn, find_last_not_of returns npos, npos + 1 is 0, and the whole text is
  // erased.
  std::string ShowWorn() {
    std::string shown;
    for (const ItemSlot& slot : Worn().Slots()) {
      shown += (slot.HasItem() ? slot.Item()->Name() : "-") + " ";
    }
    shown.erase(shown.find_last_not_of("- ") + 1);
    return shown;
  }
  std::shared_ptr<Hat> Find(const std::string& id) {
    auto item = Make(id);
    Bag().TryAddItem(item);
    return std::dynamic_pointer_cast<Hat>(item);
  }
};

TEST_F(Wearers, EquipItemsOnlyInMatchingSlots) {
  struct Case {
    const char* id;
    std::size_t slot;
    const char* refusal;
  };
  // The level is checked with slot 0, which fits a helmet, so the crown is refused for its level
  // of 12 alone. The plain hat at the end shows that the same slot accepts a helmet without any
  // warning.
  for (auto [id, slot, refusal] : {
           Case{"arrow", 0, "OnlyEquipment"},
           Case{"crown", 0, "YourLvlIsTooLow"},
           Case{"staff", 3, "CannotEquip"},
           Case{"tiara", 0, "CannotEquip"},
           Case{"hat", 1, "OnlyCanBePlacedFormat"},
           Case{"hat", 7, "CannotBePlacedInThisSlot"},
           Case{"hat", 0, ""},
       }) {
    warnings.texts.clear();
    auto item = Make(id);
    EXPECT_EQ(Worn().Slots()[slot].CanBePlaced(item.get(), true), *refusal == '\0') << id;
    EXPECT_EQ(warnings.Last(), refusal) << id;
  }
}

TEST_F(Wearers, SwapWithTheBag) {
  auto first = Find("hat");
  auto second = Find("hat");
  Worn().Equip(first);
  Worn().Equip(second);
  EXPECT_TRUE(Worn().Contains(*second));
  // The second hat lay in slot 1 of the bag, so the first hat takes exactly the place that it
  // left.
  EXPECT_EQ(Bag().Slots()[1].Item(), first);
  // Two slots, 8 and 9, take amulets. The third amulet therefore replaces one of them, which
  // returns to the bag.
  for (int i = 0; i < 3; ++i) Worn().Equip(Find("amulet"));
  EXPECT_EQ(ShowWorn(), "hat - - - - - - - amulet amulet");
  EXPECT_EQ(Show(Bag()), "amulet 1, hat 1");

  // Dropping the worn hat onto a slot of the bag swaps it with the item there. That is refused
  // here, because dust can't be worn.
  Bag().Slots()[0].SetItem(Make("dust"));
  Bag().Slots()[0].ResolveReplacing(second);
  EXPECT_EQ(warnings.Last(), "OnlyEquipment");
  EXPECT_TRUE(Worn().Contains(*second));

  while (Bag().CanBeAdded(second.get())) Bag().TryAddItem(Make("relic"));
  // The bag is full now, so the hat has nowhere to go and must stay on.
  Worn().Unequip(second);
  EXPECT_TRUE(Worn().Contains(*second));
  auto waiting = Make("boots");
  Bag().ForceAddItem(waiting);
  Worn().Equip(waiting);
  EXPECT_FALSE(Worn().Contains(*waiting));
  // Slot 20 becomes the only free one, so the hat must land there, and its own pointer to its slot
  // must agree.
  Bag().Slots()[20].RemoveItem();
  Worn().Unequip(second);
  EXPECT_EQ(Bag().Slots()[20].Item(), second);
  EXPECT_EQ(second->Slot(), &Bag().Slots()[20]);
}

TEST_F(Wearers, GetTheStatsOfTheirGear) {
  auto hat = Find("hat");
  Worn().Equip(hat);
  Worn().Equip(Find("boots"));
  EXPECT_EQ(player->Stats().defense, 20);
  // Each hat scores 10.6, so two give 21.2 and the total is 21. Rounding each piece first would
  // give 22, and cutting each one off would give 20.
  EXPECT_EQ(Worn().GearScore(), 21);
  EXPECT_EQ(CharacterDatabase::GetGearScore(player->Id()), 21);
  Worn().RemoveItem(*Worn().Slots()[6].Item());
  EXPECT_EQ(player->Stats().defense, 10);
  // Putting on and removing the boots must not start the hat's passive skill again.
  EXPECT_EQ(hat->pride->begun, 1);
  EXPECT_TRUE(hat->pride->Running());
  Worn().Unequip(hat);
  EXPECT_FALSE(hat->pride->Running());
  EXPECT_EQ(player->Stats().defense, 0);
}

TEST_F(Wearers, LoseDurabilityWhenTheyAreHit) {
  auto hat = Find("hat");
  Worn().Equip(hat);
  Health& health = player->Stats().health;
  world.Make<Updater>("updater");
  // On average, every fiftieth hit damages gear. For a minute after such a hit, gear takes no more
  // damage.
  auto takeHits = [&] {
    for (int i = 0; i < 2'000; ++i) Worn().TryDamageSomeGear();
    // Returns the damage of this round and restores the hat to 100, so that each round starts from
    // the same value.
    return 100 - std::exchange(hat->durability, 100);
  };
  for (int minute = 0; minute < 2; ++minute) {
    int lost = takeHits();
    EXPECT_GE(lost, 2);
    EXPECT_LE(lost, 11);
    EXPECT_EQ(takeHits(), 0);
    // Lets the minute of protection pass, so that the next round can do damage again.
    world.Run(61);
  }
  health.DealAbsoluteDamage(health.MaxValue());
  // Dying costs 10 durability, independent of the hits before it, because takeHits has reset the
  // hat to 100.
  EXPECT_EQ(hat->durability, 90);
  Worn().RepairGearAfterResurrect();
  EXPECT_EQ(hat->durability, 100);
  hat->DealDamage(100);
  EXPECT_EQ(player->Stats().defense, 0);
}

TEST_F(Wearers, KeepTheirGearAfterARestart) {
  Worn().Equip(Find("amulet"));
  Worn().Slots()[9].SetItem(Worn().Slots()[8].Item());
  Worn().Slots()[8].RemoveItem();
  Restart();
  EXPECT_EQ(ShowWorn(), "- - - - - - - - - amulet");
  EXPECT_EQ(player->Stats().defense, 10);

  // The save file names a piece of gear that only a newer version of the game knows. Other gear may
  // take its slot. As soon as the game knows the piece, it appears in the bag.
  std::string key = "Equipment" + player->Id();
  // SerializedObject holds JSON as text within JSON, which is why its inner quotes are escaped.
  SaveSystem::SaveText(key, R"({"Objects":[{"SerializedObject":"{\"baseItemId\":\"laurel\"}"}]})");
  Restart();
  Worn().Equip(Find("hat"));
  AddHat("laurel", "helmet");
  itemFiles.Initialize();
  Restart();
  EXPECT_EQ(ShowWorn(), "hat");
  EXPECT_EQ(Show(Bag()), "laurel 1");
  // The laurel must not be handed out a second time.
  Restart();
  EXPECT_EQ(Show(Bag()), "laurel 1");
}

}  // namespace
}  // namespace game
