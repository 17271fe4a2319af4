// Makes thousands of random moves with a player's items, and counts all items after each move. Some
// of the moves act as if the game was killed at a bad moment. No item may be lost or doubled.
#include <random>
#include <set>

#include "engine/device/Files.h"
#include "engine/object/Log.h"
#include "game/items/kinds/GemItem.h"
#include "tests/Rounds.h"
#include "tests/game/items/GearTest.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class NothingIsLost : public GearTest, public testing::WithParamInterface<int> {
 public:
  // How many items of each asset there are, by the asset's id. Bound items are counted separately.
  using Counts = std::map<std::string, std::int64_t>;

  NothingIsLost() {
    AddHat("hat", "helmet");
    AddItem("ruby", "GemItemBase",
            "'statModifiers': [{'statName': 'test/stats/Damage', 'value': 1}]");
    itemFiles.Initialize();
  }

  void AddOne() {
    auto item = MakeAny();
    if (!AnyContainer().TryAddItem(item)) return;
    Count(*item, added, held);
  }
  void AddSeveral() {
    ItemContainer::Items items;
    Counts sum = held;
    for (int i = Roll(5); i >= 0; --i) {
      items.push_back(MakeAny());
      Count(*items.back(), added, sum);
    }
    if (AnyContainer().TryAddItems(items)) held = sum;
  }
  void ForceIn() {
    auto item = MakeAny();
    Count(*item, added, held);
    AnyContainer().ForceAddItem(item);
  }
  void DropIntoAnotherSlot() {
    if (auto item = AnySlot().Item()) AnySlot().ResolveReplacing(item);
  }
  void Split() {
    ItemSlot& from = AnySlot();
    ItemSlot& to = AnySlot();
    auto* stack = dynamic_cast<IStackable*>(from.Item().get());
    if (!stack || stack->Amount() < 2 || to.HasItem()) return;
    if (!to.CanBePlaced(from.Item().get(), false)) return;
    int part = 1 + Roll(stack->Amount() - 1);
    auto copy = from.Item()->Clone();
    dynamic_cast<IStackable&>(*copy).SetAmount(part);
    stack->SetAmount(stack->Amount() - part);
    to.SetItem(copy);
  }
  void Wear() {
    auto items = Bag().GetItems();
    if (!items.empty()) Worn().Equip(items[Roll(items.size())]);
  }
  void TakeOff() {
    auto items = Worn().GetItems();
    if (!items.empty()) Worn().Unequip(items[Roll(items.size())]);
  }
  std::vector<std::shared_ptr<Item>> Everything() {
    auto all = Worn().GetItems();
    for (ItemContainer* container : Containers()) {
      for (auto& item : container->GetItems()) all.push_back(item);
    }
    return all;
  }
  template <class T>
  std::shared_ptr<T> AnyOf() {
    std::vector<std::shared_ptr<T>> all;
    for (const auto& item : Everything()) {
      if (auto one = std::dynamic_pointer_cast<T>(item)) all.push_back(one);
    }
    return all.empty() ? nullptr : all[Roll(all.size())];
  }
  void SetGem() {
    auto gear = AnyOf<EquipmentItem>();
    auto gem = AnyOf<GemItem>();
    if (!gear || !gem) return;
    gear->GemContainer().TryAddSocket();
    for (ItemSocket& socket : gear->GemContainer().Sockets()) {
      auto one = std::static_pointer_cast<ItemInstance>(gem->Clone());
      one->SetAmount(1);
      if (!socket.TryInsertItem(one)) continue;
      gem->AddAmount(-1);
      return;
    }
  }
  void TakeGemOut() {
    auto gear = AnyOf<EquipmentItem>();
    if (!gear) return;
    for (ItemSocket& socket : gear->GemContainer().Sockets()) {
      if (auto gem = socket.TryExtractItem()) return Bag().ForceAddItem(gem);
    }
  }
  void Pay() {
    // Never pay with bows, which are the last of the ids: a bow may have gems in its sockets, and
    // they would be gone, too.
    ItemAssetInfo price = Info(ids[Roll(std::size(ids) - 1)], 1 + Roll(4));
    ItemContainer& container = AnyContainer();
    // Bound and unbound items pay the price together, but are counted separately. So find out how
    // many bound items were taken.
    auto bound = [&] { return CountAll()[price.Asset()->Id() + " bound"]; };
    auto boundBefore = bound();
    if (!container.TryRemoveItem(price)) return;
    auto boundPaid = boundBefore - bound();
    held[price.Asset()->Id() + " bound"] -= boundPaid;
    held[price.Asset()->Id()] -= price.Amount() - boundPaid;
  }
  void UseUp() {
    auto item = AnySlot().Item();
    if (!item) return;
    Count(*item, removed, held);
    dynamic_cast<IStackable&>(*item).SetAmount(0);
  }
  void HandOver() {
    ItemContainer& from = AnyContainer();
    ItemContainer& to = AnyContainer();
    if (&from == &to) return;
    auto items = from.GetItems();
    items.resize(items.size() / 2);
    to.PutAllItemsFrom(from, items);
  }
  void Sort() { Roll(2) == 0 ? AnyContainer().SortByType() : AnyContainer().SortByRarity(); }
  void EndTheFrame() {
    world.Frames(1);
    saved = held;
  }
  void LeaveAndComeBack() {
    Restart();
    saved = held;
  }
  void KillTheGame() {
    KillNow();
    held = saved;
  }
  // Acts as if the game was killed after it failed to write one of its save files.
  void KillTheGameWhileItSaves() {
    const std::string keys[] = {Bag().SaveKey(), Items().PersonalStorage().SaveKey(), "Storage",
                                "Equipment" + player->Id()};
    fs::path obstacle = folder.path / (keys[Roll(std::size(keys))] + ".qvx.new");
    // A thread may be writing to the same path just now, so repeat this until it succeeds.
    std::error_code busy;
    do {
      fs::create_directories(obstacle / "in the way", busy);
    } while (busy);
    engine::PrintLog(false);
    // Don't call only Flush here: it stores nothing while a thread is still writing.
    settings.SyncToDisk();
    engine::PrintLog(true);
    fs::remove_all(obstacle);
    KillNow();
    saved = held;
  }

  static constexpr int added = 1;
  static constexpr int removed = -1;
  static void Count(const Item& item, int sign, Counts& counts) {
    auto& instance = dynamic_cast<const ItemInstance&>(item);
    auto& count = counts[instance.ItemAsset().Id() + (item.Bound() ? " bound" : "")];
    count += sign * instance.Amount();
    auto* gear = dynamic_cast<const EquipmentItem*>(&item);
    if (!gear) return;
    for (const ItemSocket& socket : gear->GemContainer().Sockets()) {
      if (socket.InsertedItem()) Count(*socket.InsertedItem(), sign, counts);
    }
  }
  Counts CountAll() {
    Counts all;
    for (ItemContainer* container : Containers()) {
      for (const auto& item : container->GetItems()) Count(*item, added, all);
      for (const auto& item : container->OverflowItemContainer().Items()) Count(*item, added, all);
    }
    for (const auto& item : Worn().GetItems()) Count(*item, added, all);
    return all;
  }
  static std::string Show(const Counts& counts) {
    std::string shown;
    for (const auto& [name, count] : counts) {
      if (count != 0) shown += name + " " + std::to_string(count) + ", ";
    }
    return shown;
  }
  // Expects each item to be in one slot only, and to know which slot that is.
  void CheckPlaces() {
    std::set<const Item*> seen;
    auto check = [&seen](auto& slots) {
      for (ItemSlot& slot : slots) {
        if (slot.IsEmpty()) continue;
        ASSERT_TRUE(seen.insert(slot.Item().get()).second);
        ASSERT_EQ(slot.Item()->Slot(), &slot);
      }
    };
    check(Worn().Slots());
    for (ItemContainer* container : Containers()) {
      check(container->Slots());
      for (const auto& item : container->OverflowItemContainer().Items()) {
        ASSERT_TRUE(seen.insert(item.get()).second);
        ASSERT_FALSE(item->Slot());
      }
    }
  }

  int Roll(std::size_t limit) { return random->Next(static_cast<int>(limit)); }
  std::shared_ptr<ItemInstance> MakeAny() {
    auto item = ItemsTest::Make(ids[Roll(std::size(ids))], 1 + Roll(6));
    if (Roll(8) == 0) item->SetBound(true);
    return item;
  }
  std::vector<ItemContainer*> Containers() {
    return {&Bag(), &Items().PersonalStorage(), &Items().SharedStorage()};
  }
  ItemContainer& AnyContainer() { return *Containers()[Roll(3)]; }
  ItemSlot& AnySlot() {
    if (Roll(6) == 0) return Worn().Slots()[Roll(Equipment::slotsCount)];
    ItemContainer& container = AnyContainer();
    return container.Slots()[Roll(container.Slots().size())];
  }

  static constexpr const char* ids[] = {"arrow", "dust", "relic", "oath", "hat", "ruby", "bow"};
  std::optional<engine::SeededRandom> random;
  Counts held;
  Counts saved;  // the value of "held" at the end of the last frame
};

// The moves are divided among several tests, so that they can run in parallel. Bags fill slowly, so
// each of these tests begins with about as many items as the test before has at its end.
constexpr int parts = 4;
INSTANTIATE_TEST_SUITE_P(Part, NothingIsLost, testing::Range(0, parts));

TEST_P(NothingIsLost, ByRandomMoves) {
  struct Move {
    const char* name;
    void (NothingIsLost::*play)();
    int weight;
  };
  // Add moves here for each new kind of item, and for everything new that players can do with
  // items.
  static constexpr Move moves[] = {
      {"add one", &NothingIsLost::AddOne, 12},
      {"add several", &NothingIsLost::AddSeveral, 6},
      {"force in", &NothingIsLost::ForceIn, 6},
      {"drop into another slot", &NothingIsLost::DropIntoAnotherSlot, 20},
      {"split", &NothingIsLost::Split, 10},
      {"wear", &NothingIsLost::Wear, 20},
      {"take off", &NothingIsLost::TakeOff, 5},
      {"set a gem", &NothingIsLost::SetGem, 8},
      {"take a gem out", &NothingIsLost::TakeGemOut, 4},
      {"pay", &NothingIsLost::Pay, 10},
      {"use up", &NothingIsLost::UseUp, 20},
      {"hand over", &NothingIsLost::HandOver, 2},
      {"sort", &NothingIsLost::Sort, 2},
      {"end the frame", &NothingIsLost::EndTheFrame, 6},
      {"leave and come back", &NothingIsLost::LeaveAndComeBack, 1},
      {"kill the game", &NothingIsLost::KillTheGame, 1},
      {"kill the game while it saves", &NothingIsLost::KillTheGameWhileItSaves, 2}};
  std::vector<const Move*> drawn;
  for (const Move& move : moves) drawn.insert(drawn.end(), move.weight, &move);

  // A failure prints its seed. To repeat the same moves, use --gtest_random_seed=SEED.
  int seed = GTEST_FLAG_GET(random_seed);
  if (seed == 0) seed = static_cast<int>(std::random_device()() % 99'999 + 1);
  random.emplace(seed);
  const auto itemsAtFirst = static_cast<std::size_t>(GetParam() * 45);
  while (Everything().size() < itemsAtFirst) AddOne();
  for (int i = 0; i < engine::Rounds(10'000 / parts); ++i) {
    const Move& move = *drawn[Roll(drawn.size())];
    SCOPED_TRACE("seed " + std::to_string(seed) + ", move " + std::to_string(i) + ": " + move.name);
    (this->*move.play)();
    ASSERT_EQ(Show(CountAll()), Show(held));
    CheckPlaces();
    if (HasFatalFailure()) return;
  }
}

}  // namespace
}  // namespace game
