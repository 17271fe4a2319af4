// A power cut may undo the last seconds of the game. But data that was saved together must be kept
// together or lost together.
#include "game/core/SavedRecords.h"
#include "game/core/TransactionalFiles.h"
#include "tests/OtherThreads.h"
#include "tests/PowerCut.h"
#include "tests/game/Saves.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

class PowerCut : public CoreTest {
 protected:
  using Goods = std::vector<int>;
  // What the player owns. All of it is saved in the same frame.
  struct Wealth {
    int gold = 0;
    Goods bag, chest;
    Goods heroes;  // numbers of the heroes; each hero has a file of its own
    bool operator==(const Wealth&) const = default;
    friend void PrintTo(const Wealth& wealth, std::ostream* out) {
      *out << wealth.gold << " gold, " << testing::PrintToString(wealth.bag) << " in the bag, "
           << testing::PrintToString(wealth.chest) << " in the chest, heroes "
           << testing::PrintToString(wealth.heroes);
    }
  };

  void Keep(const Wealth& wealth) {
    Store().SetInt("Gold", wealth.gold);
    SaveList("Bag", wealth.bag);
    SaveList("Chest", wealth.chest);
    for (int hero = 1; hero <= heroes; ++hero) {
      const std::string key = CharacterKey(std::to_string(hero), "Deeds");
      if (std::ranges::count(wealth.heroes, hero)) {
        SaveList(key, Goods{hero});
      } else {
        SaveSystem::DeleteFile(key);
      }
    }
    Store().Flush();
  }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 10); ++i) {
      engine::RunWithThreads([this] { world->Run(0.1); });
    }
  }
  void Rest() {
    for (int i = 0; i < 300 && (i < 3 || !AreKeptTwice(folder.path)); ++i) {
      Run(1);
      // A background thread that has already started needs real time to finish.
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  }

  // Returns what the next run of the game finds on the disk after the power cut.
  static Wealth FindIn(const engine::Disk::Texts& left) {
    engine::TempFolder next;
    engine::Disk::Write(left, next.path);
    engine::KeyValueStore settings(next.path / "settings");
    TransactionalFiles files(next.path, settings);
    auto load = [&files](const std::string& key) {
      Envelope<int> list;
      files.Load(key, [&list](const std::string& text) { return ReadRecord(text, list); });
      return list.Objects;
    };
    Wealth found{settings.GetInt("Gold"), load("Bag"), load("Chest"), {}};
    for (int hero = 1; hero <= heroes; ++hero) {
      for (int deed : load(CharacterKey(std::to_string(hero), "Deeds"))) {
        found.heroes.push_back(deed);
      }
    }
    EXPECT_THAT(files.Damaged(), testing::IsEmpty());
    EXPECT_FALSE(settings.HasUsedBackup() || settings.HasLosses());
    return found;
  }

  static constexpr int heroes = 2;
};

}  // namespace

// The power can fail at any moment. By then, the system may have written any part of the files.
TEST_F(PowerCut, LeavesTheStateOfOneCommit) {
  // The states that are saved one after another: at the beginning, after the hero has bought sword
  // 8, after the hero has taken item 1 out of the chest, and after hero 2 has replaced hero 1.
  const Wealth states[] = {{100, {7}, {1, 2}, {1}},
                           {0, {7, 8}, {1, 2}, {1}},
                           {0, {7, 8, 1}, {2}, {1}},
                           {5, {}, {2}, {2}}};
  for (const bool leaves : {false, true}) {
    SCOPED_TRACE(leaves ? "with SyncToDisk" : "without SyncToDisk");
    Keep(states[0]);
    Store().SyncToDisk();
    engine::Disk disk(folder.path);
    for (const Wealth& state : states) {
      Keep(state);
      disk.Cut();
      if (state.bag.size() != 2) continue;
      Run(0.9);
      // Now the first commits are being written to the disk, while the next commits arrive.
      world->Run(0.2);
    }
    leaves ? Store().SyncToDisk() : Rest();
    disk.Cut();
    std::map<engine::Disk::Texts, Wealth> found;
    for (const auto& left : disk.Left()) {
      if (!found.contains(left)) found[left] = FindIn(left);
      EXPECT_THAT(states, testing::Contains(found[left]));
      if (HasFailure()) return;
    }
    EXPECT_GT(found.size(), 20u);
    EXPECT_EQ(found[disk.Left().back()], states[3]);
  }
}

// A killed process is followed by a restart, and then by a power cut. At the restart, the disk
// doesn't have everything yet that the killed process has written. In the second round, the disk
// was also too full for the last commit in settings.log.
TEST_F(PowerCut, LeavesTheStateOfOneCommitAfterAKilledProcess) {
  const Wealth states[] = {{100, {7}, {1, 2}, {1}},
                           {0, {7, 8}, {1, 2}, {1}},
                           {0, {7, 8, 1}, {2}, {1}},
                           {5, {}, {2}, {}}};
  auto texts = [this] {
    engine::Disk::Texts found;
    for (const auto& file : engine::FilesBelow(folder.path)) {
      found[file] = engine::ReadFile(folder.path / file).value();
    }
    return found;
  };
  for (const bool isLogFull : {false, true}) {
    SCOPED_TRACE(isLogFull);
    Keep(states[0]);
    Store().SyncToDisk();
    const engine::Disk::Texts certain = texts();
    Keep(states[1]);
    const std::string log = texts()["settings.log"];
    Keep(states[2]);
    engine::Disk::Texts killed = texts();
    if (isLogFull) killed["settings.log"] = log;
    world.reset();
    for (const auto& [file, text] : texts()) std::filesystem::remove(folder.path / file);
    engine::Disk::Write(certain, folder.path);
    engine::Disk disk(folder.path);
    engine::Disk::Write(killed, folder.path);
    Restart();
    disk.Cut();
    Keep(states[3]);
    disk.Cut();
    Rest();
    disk.Cut();
    std::map<engine::Disk::Texts, Wealth> found;
    for (const auto& left : disk.Left()) {
      if (!found.contains(left)) found[left] = FindIn(left);
      EXPECT_THAT(states, testing::Contains(found[left]));
    }
    EXPECT_EQ(found[disk.Left().back()], states[3]);
  }
}

// A memory card can need a tenth of a second to write one file. Until all files are written, new
// commits have to wait. So the files must be written at the same time, not one after another.
TEST_F(PowerCut, WaitsForAllTextsAtTheSameTime) {
  Rest();
  const int texts = 20;
  for (int i = 0; i < texts; ++i) SaveList("Chest" + std::to_string(i), Goods{i});
  engine::Disk::StandStillAfter(1);
  EXPECT_TRUE(engine::RunUntil([] { return engine::Disk::Waiting() == texts; },
                               [this] { world->Frames(1, 0.1); }));
  engine::Disk::GoOn();
  Rest();
}

TEST_F(PowerCut, NeverUndoesWhatIsFourSecondsOld) {
  for (const bool isGoldAlone : {true, false}) {
    Keep({0, {0}, {}, {}});
    Rest();
    engine::Disk disk(folder.path);
    int gold = 0;
    for (int second = 0; second < 4; ++second) {
      // In a long fight, the hero finds something all the time, and each find is saved at once.
      for (int find = 0; find < (isGoldAlone ? 1 : 10); ++find) {
        ++gold;
        if (isGoldAlone) {
          Store().SetInt("Gold", gold);
        } else {
          Keep({gold, {gold}, {}, {}});
        }
        Run(isGoldAlone ? 1 : 0.1);
      }
    }
    disk.Cut();
    const Wealth found = FindIn(disk.Left().back());
    EXPECT_GT(found.gold, 0);
    EXPECT_EQ(found.bag, Goods{isGoldAlone ? 0 : found.gold});
  }
}

}  // namespace game
