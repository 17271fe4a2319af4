// What a power cut takes is at most the last moment, and never one half of a deal.
#include <thread>

#include "game/core/SavedFiles.h"
#include "game/core/SavedRecords.h"
#include "tests/PowerCut.h"
#include "tests/game/Saves.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

class PowerCut : public CoreTest {
 protected:
  using Goods = std::vector<int>;
  struct Found {
    Goods goods;
    int gold = 0;
    bool operator==(const Found&) const = default;
  };

  void Keep(const Goods& goods, int gold) {
    SaveList("Bag", goods);
    Store().SetInt("Gold", gold);
    Store().Flush();
  }
  void Run(double seconds) {
    world->Run(seconds);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));  // the disk has its own clock
  }
  void Rest() {
    for (int i = 0; i < 3000 && (i < 10 || !AreKeptTwice(folder.path)); ++i) Run(0.1);
  }
  // By the next game, after each moment in which the power may have been cut.
  std::vector<Found> FindAfterEachCut(engine::Disk& disk) {
    disk.Cut();
    std::vector<Found> found;
    for (const auto& left : disk.Left()) {
      engine::MemoryFolder next;
      engine::Disk::Write(left, next.path);
      engine::SettingsStore settings(next.path / "settings");
      SavedFiles files(next.path, settings);
      Envelope<int> bag;
      files.Load("Bag", [&bag](const std::string& text) { return ReadRecord(text, bag); });
      found.push_back({bag.Objects, settings.GetInt("Gold")});
    }
    return found;
  }
};

}  // namespace

TEST_F(PowerCut, SplitsNoDeal) {
  for (const bool leaves : {false, true}) {
    SCOPED_TRACE(leaves ? "and goes elsewhere" : "and stays");
    Keep({7, 8}, 0);
    Store().TidyUp();
    engine::Disk disk(folder.path);
    Keep({8}, 100);
    leaves ? Store().TidyUp() : Rest();
    const auto found = FindAfterEachCut(disk);
    EXPECT_EQ(found.back(), (Found{{8}, 100}));
    for (const Found& each : found) {
      EXPECT_TRUE(each.goods == Goods({7, 8}) || each.gold == 100) << "neither sword nor money";
    }
  }
}

// Six quick finds in a row.
TEST_F(PowerCut, SparesTheLastTextThatTheDiskHas) {
  Goods goods{1};
  Keep(goods, 0);
  Rest();
  engine::Disk disk(folder.path);
  for (int find = 2; find < 8; ++find) {
    goods.push_back(find);
    Keep(goods, 0);
    Run(0.1);
  }
  // A list that replaces the old one altogether, as when heroes are restored.
  SaveSystem::DeleteFile("Bag");
  Keep({1, 9}, 0);
  for (const Found& each : FindAfterEachCut(disk)) EXPECT_FALSE(each.goods.empty());
  Rest();
  EXPECT_EQ(FindAfterEachCut(disk).back().goods, Goods({1, 9}));
}

// A long fight never rests.
TEST_F(PowerCut, FindsOnTheDiskWhatIsSavedAllTheTime) {
  Keep({0}, 0);
  Rest();
  engine::Disk disk(folder.path);
  for (int gold = 1; gold < 3000 && disk.WaitedFor().size() < 2; ++gold) {
    Keep({gold}, gold);
    Run(0.1);
  }
  EXPECT_THAT(disk.WaitedFor(), testing::ElementsAre("settings-wal", "Bag.qvx"));
  EXPECT_TRUE(std::ranges::any_of(FindAfterEachCut(disk), [](const Found& each) {
    return each.gold > 0 && each.goods > Goods{0};
  }));
}

}  // namespace game
