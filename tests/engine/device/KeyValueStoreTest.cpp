// No stored value may be lost, whatever happens: damaged files, killed processes, power cuts, full
// disks, copied folders.
//
// The store writes each commit to the file "settings" (a database with SQLite's log "settings-wal")
// and to its own log "settings.log". "settings.backup" is a copy of the database.
#include <sqlite3.h>
#include <sys/stat.h>

#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "tests/DamagedFile.h"
#include "tests/FullDisk.h"
#include "tests/KilledBetweenWrites.h"
#include "tests/OtherThreads.h"
#include "tests/PowerCut.h"
#include "tests/RefusingDisk.h"
#include "tests/Rounds.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"
#include "tests/Unprivileged.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

using Saves = Disk::Texts;

Saves TextsIn(const fs::path& folder) {
  Saves texts;
  for (const fs::path& file : FilesBelow(folder)) texts[file] = *ReadFile(folder / file);
  return texts;
}

// Stores some values for each day, and closes the store normally. Returns the files as they were
// right before the store was closed, which is how a killed game leaves them.
Saves Play(const fs::path& folder, int days, const char* bag) {
  KeyValueStore store(folder / "settings");
  for (int day = 1; day <= days; ++day) {
    store.SetInt("gold", day);
    store.SetString("bag", bag);
    store.SetString(bag + std::to_string(day), std::string(1000, 'x'));
    store.Flush();
    if (day == days / 2) store.SyncToDisk();
  }
  return TextsIn(folder);
}

// Stores values as older versions of the game did, with one commit for each number from first to
// last. Returns the files as a killed game leaves them.
//
// Older versions didn't write to settings.log, so it stays empty. They gave the same mark
// (user_version) to all settings files, while the present version gives each file its own mark.
// With KeepsMark::Yes, the file still has the mark of the present version when the older version is
// killed.
enum class KeepsMark { No, Yes };
Saves PlayOlder(const fs::path& folder, int first, int last, KeepsMark keeps = KeepsMark::No) {
  sqlite3* older = nullptr;
  sqlite3_open((folder / "settings").c_str(), &older);
  const auto run = [older](const std::string& sql) {
    ASSERT_EQ(sqlite3_exec(older, sql.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
  };
  run("PRAGMA locking_mode = EXCLUSIVE; PRAGMA wal_autocheckpoint = 0");
  if (keeps == KeepsMark::No) run("PRAGMA user_version = 0");
  for (int commit = first; commit <= last; ++commit) {
    const std::string number = std::to_string(commit);
    // Store and delete a large text, so that the database has free pages. Free pages look the same
    // in the files of all machines. So the store must not use them to find out to which file a log
    // belongs.
    if (commit == last) {
      run("REPLACE INTO settings VALUES ('bag on its way', hex(zeroblob(20000)), NULL)");
      run("DELETE FROM settings WHERE key = 'bag on its way'");
    }
    run("REPLACE INTO settings VALUES ('gold', " + number + ", NULL), ('zinc', " + number +
        ", NULL), ('Commits', " + number + ", NULL)");
    // The older versions moved the commits from SQLite's log into the file, and set the mark to 1,
    // when the menu appeared. They did so again on the way from the menu into the game. Only this
    // second time overwrites the mark in the file itself, so KeepsMark::Yes leaves it out.
    const bool isTidiedUp = commit == first || (commit == first + 2 && keeps == KeepsMark::No);
    if (isTidiedUp) run("PRAGMA wal_checkpoint(TRUNCATE); PRAGMA user_version = 1");
  }
  Saves killed = TextsIn(folder);
  sqlite3_close(older);
  return killed;
}

struct KeyValueStoreTest : testing::Test {
  TempFolder folder;
  fs::path path = folder.path / "data" / "settings";

  void Fill() {
    KeyValueStore store(path);
    store.SetString("name", "Їжак");
    store.SetFloat("volume", 0.1f);
    store.SetInt("gone", 1);
    store.Delete("gone");
    for (int i = 0; i < 100; ++i) store.SetInt("number " + std::to_string(i), i * 1000);
  }
  static bool IsWhole(const KeyValueStore& store) {
    bool whole =
        store.GetString("name") == "Їжак" && store.GetFloat("volume") == 0.1f && !store.Has("gone");
    for (int i = 0; i < 100; ++i) whole &= store.GetInt("number " + std::to_string(i)) == i * 1000;
    return whole;
  }
  static std::uintmax_t ReadByThisThread() {
    std::ifstream counts("/proc/thread-self/io");
    std::string name;
    std::uintmax_t bytes = 0;
    counts >> name >> bytes;
    return bytes;
  }
};

}  // namespace

TEST_F(KeyValueStoreTest, TakesFromTheBackupWhatIsDamaged) {
  Fill();
  const std::string sound = ReadFile(path).value();
  for (int seed = 0; seed < Rounds(40); ++seed) {
    SCOPED_TRACE(seed);
    WriteFile(path, sound);
    DamageFile(path, seed);
    KeyValueStore store(path);
    ASSERT_TRUE(IsWhole(store));
    EXPECT_FALSE(store.HasLosses());
  }
}

TEST_F(KeyValueStoreTest, SaysWhenTheBackupIsDamagedToo) {
  Fill();
  for (const char* text : {"damaged", ""}) {
    WriteFile(path, text);
    WriteFile(BackupOf(path), "damaged too");
    KeyValueStore store(path);
    EXPECT_TRUE(store.HasLosses());
    store.SetInt("gold", 6);
  }
  EXPECT_EQ(KeyValueStore(path).GetInt("gold"), 6);
  // Damaged files are renamed, not deleted, since somebody may still be able to repair them.
  EXPECT_EQ(ReadFile(path.string() + ".damaged1"), "damaged");
  EXPECT_EQ(ReadFile(path.string() + ".backup.damaged2"), "damaged too");
}

TEST_F(KeyValueStoreTest, SaysWhenACommitIsMissing) {
  Fill();
  KeyValueStore store(path);
  for (const char* key : {"sword", "gold"}) {
    store.SetInt(key, 1);
    store.Flush();
  }
  TempFolder killed;
  fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
  WriteFile(killed.path / "settings", "damaged");
  fs::remove(killed.path / "settings-wal");
  std::string log = ReadFile(killed.path / "settings.log").value();
  log[log.find("sword")] ^= 1;
  WriteFile(killed.path / "settings.log", log);
  KeyValueStore next(killed.path / "settings");
  EXPECT_FALSE(next.Has("sword"));
  EXPECT_EQ(next.GetInt("gold"), 1);
  EXPECT_TRUE(next.HasLosses());
}

// The last commits of a killed game are only in its logs. One damaged bit in any of the files must
// not lose a commit.
TEST_F(KeyValueStoreTest, ForgetsNoCommitForADamagedBit) {
  Fill();
  TempFolder killed;
  {
    KeyValueStore store(path);
    store.SetInt("gold", 100);
    store.SetString("story", std::string(20'000, 's'));
    store.SyncToDisk();
    store.Delete("name");
    store.Flush();
    for (int sold = 1; sold <= 3; ++sold) {
      store.SetInt("gold", 100 + sold);
      store.SetString("sold", std::string(static_cast<std::size_t>(sold), 'x'));
      store.Flush();
    }
    fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
  }
  SeededRandom random(4);
  int usedBackups = 0;
  for (const fs::path& file : FilesBelow(killed.path)) {
    const std::string sound = ReadFile(killed.path / file).value();
    for (int flip = 0; flip < Rounds(40) && !sound.empty(); ++flip) {
      TempFolder next;
      fs::copy(killed.path, next.path, fs::copy_options::recursive);
      std::string damaged = sound;
      const auto at = static_cast<std::size_t>(random.Next(static_cast<int>(sound.size())));
      damaged[at] ^= static_cast<char>(1 << random.Next(8));
      WriteFile(next.path / file, damaged);
      KeyValueStore store(next.path / "settings");
      ASSERT_EQ(store.GetInt("gold"), 103) << file << ", byte " << at;
      ASSERT_EQ(store.GetString("sold"), "xxx") << file << ", byte " << at;
      ASSERT_FALSE(store.Has("name")) << file << ", byte " << at;
      ASSERT_EQ(store.GetInt("number 7"), 7000) << file << ", byte " << at;
      ASSERT_FALSE(store.HasLosses());
      usedBackups += store.HasUsedBackup();
    }
  }
  EXPECT_GT(usedBackups, 0);
}

// A power cut has left the latest settings.log, an older settings file and an empty backup. No
// commit may be lost.
TEST_F(KeyValueStoreTest, TakesFromTheLogWhatAPowerCutTook) {
  Fill();
  TempFolder cut;
  {
    KeyValueStore store(path);
    store.SetInt("gold", 100);
    store.SyncToDisk();
    fs::copy(path.parent_path(), cut.path, fs::copy_options::recursive);
    for (int sold = 1; sold <= 3; ++sold) {
      store.SetInt("gold", 100 + sold);
      store.Delete("number " + std::to_string(sold));
      store.Flush();
    }
    WriteFile(cut.path / "settings.log", *ReadFile(path.string() + ".log"));
    WriteFile(cut.path / "settings.backup", "");
  }
  for (int start = 0; start < 2; ++start) {
    KeyValueStore store(cut.path / "settings");
    EXPECT_EQ(store.GetInt("gold"), 103);
    EXPECT_EQ(store.GetInt("number 4"), 4000);
    EXPECT_FALSE(store.Has("number 3"));
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
  }
}

TEST_F(KeyValueStoreTest, TakesNoOtherProgramsDatabaseForItsOwn) {
  Fill();
  sqlite3* other = nullptr;
  fs::remove(path);
  sqlite3_open(path.c_str(), &other);
  sqlite3_exec(other, "CREATE TABLE songs (name); INSERT INTO songs VALUES ('x')", nullptr, nullptr,
               nullptr);
  sqlite3_close(other);
  EXPECT_TRUE(IsWhole(KeyValueStore(path)));
  EXPECT_TRUE(fs::exists(path.string() + ".damaged1"));
}

TEST_F(KeyValueStoreTest, AddsEarlierValuesOnceTheyCanBeRead) {
  Fill();
  fs::rename(path, folder.path / "elsewhere");
  fs::create_directory(path);
  KeyValueStore store(path);
  EXPECT_FALSE(store.IsRead());
  EXPECT_EQ(store.Problem(), StorageProblem::DiskError);
  store.SetInt("gold", 5);
  store.Delete("gone");
  store.Flush();
  fs::remove(path);
  fs::rename(folder.path / "elsewhere", path);
  store.Flush();
  EXPECT_TRUE(store.IsRead());
  EXPECT_EQ(store.Problem(), StorageProblem::None);
  EXPECT_TRUE(IsWhole(store));
  EXPECT_EQ(store.GetInt("gold"), 5);
}

TEST_F(KeyValueStoreTest, WaitsForAFolderThatMayNotBeWritten) {
  Fill();
  const bool isTried = RunUnprivileged(folder.path, [this] {
    chmod(path.parent_path().c_str(), 0555);
    KeyValueStore store(path);
    EXPECT_EQ(store.Problem(), StorageProblem::NoAccess);
    store.SetFloat("volume", 0.1f);
    store.Flush();
    EXPECT_FALSE(store.IsRead());
    chmod(path.parent_path().c_str(), 0755);
    store.Flush();
    EXPECT_EQ(store.Problem(), StorageProblem::None);
    EXPECT_TRUE(IsWhole(store));
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
  });
  if (!isTried) GTEST_SKIP() << "only root can become another user";
  EXPECT_TRUE(IsWhole(KeyValueStore(path)));
}

// A player who has once started the game as root has a settings.log that only root may write to.
// Without root's rights, the game must still store values.
TEST_F(KeyValueStoreTest, StoresBesideALogThatBelongsToRoot) {
  TempFolder here;
  Disk::Write(Play(here.path, 9, "my own"), folder.path);
  const bool isTried = RunUnprivileged(folder.path, [this] {
    chmod((folder.path / "settings.log").c_str(), 0444);
    KeyValueStore store(folder.path / "settings");
    store.SetInt("gold", 10);
    store.Flush();
    EXPECT_EQ(store.Problem(), StorageProblem::None);
  });
  if (!isTried) GTEST_SKIP() << "only root can become another user";
  WriteFile(folder.path / "settings", "damaged");
  EXPECT_EQ(KeyValueStore(folder.path / "settings").GetInt("gold"), 10);
}

// Opening the store must not wait for the disk: a slow disk may take seconds, and the game would
// start that much later.
TEST_F(KeyValueStoreTest, BeginsWithoutWaitingForTheDisk) {
  Fill();
  Disk disk(folder.path);
  KeyValueStore store(path);
  EXPECT_THAT(disk.WaitedFor(), testing::IsEmpty());
}

// In the first frames of a new game, nothing is stored yet. If the game is killed in one of these
// frames, the next start must not report lost values.
TEST_F(KeyValueStoreTest, BeginsWithoutAnyValue) {
  TestWorld world;
  auto& store = world.Add<KeyValueStore>(path);
  RunWithThreads([&world] { world.Frames(2); });
  for (int gold = 0; gold < 2; ++gold) {
    for (const char* damaged : {"", "settings"}) {
      TempFolder killed;
      fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
      if (gold && *damaged) WriteFile(killed.path / damaged, "damaged");
      KeyValueStore next(killed.path / "settings");
      EXPECT_EQ(next.GetInt("gold"), gold);
      EXPECT_FALSE(next.HasLosses());
    }
    store.SetInt("gold", gold + 1);
    store.Flush();
  }
}

TEST_F(KeyValueStoreTest, IsNotDamagedByANaN) {
  {
    KeyValueStore store(path);
    store.SetFloat("experience", 12);
    store.SetFloat("experience", std::numeric_limits<float>::quiet_NaN());
  }
  KeyValueStore store(path);
  EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
  EXPECT_EQ(store.GetFloat("experience"), 12);
}

// Stores something every second for a long time: first large values, then small ones. The player
// stays in one scene, so nothing calls SyncToDisk in between. The logs must stay small, and no
// frame may wait for the disk.
TEST_F(KeyValueStoreTest, StaysSmallWithoutHoldingUpAFrame) {
  Fill();
  TestWorld world;
  const int waits = Disk::WaitsOfMainThread();
  auto& store = world.Add<KeyValueStore>(path);
  store.SetInt("second", 0);
  RunWithThreads([&world] { world.Frames(1); });
  const std::uintmax_t read = ReadByThisThread();
  std::uintmax_t largest = 0;
  for (int second = 1; second <= 1000; ++second) {
    store.SetInt("second", second);
    if (second < 500) {
      store.SetString("bag", std::string(20'000, static_cast<char>('a' + second % 26)));
    }
    RunWithThreads([&world] { world.Frames(2, 0.5); });
    for (const char* log : {"-wal", ".log"}) {
      largest = std::max(largest, fs::file_size(path.string() + log));
    }
  }
  EXPECT_LT(largest, 5'000'000u);
  EXPECT_EQ(Disk::WaitsOfMainThread(), waits);
  EXPECT_LT(ReadByThisThread() - read, 5'000'000u);
  // Open the files as a killed game leaves them: first all undamaged, then with one damaged file
  // after another.
  for (const char* damaged : {"", "settings", "settings.log", "settings.backup"}) {
    SCOPED_TRACE(damaged);
    TempFolder killed;
    fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
    if (*damaged) WriteFile(killed.path / damaged, "damaged");
    KeyValueStore next(killed.path / "settings");
    EXPECT_EQ(next.GetInt("second"), 1000);
    EXPECT_EQ(next.GetString("bag"), store.GetString("bag"));
    EXPECT_TRUE(IsWhole(next));
    EXPECT_FALSE(next.HasLosses());
  }
}

// On a slow disk, the thread that syncs the values may take seconds. Commits that are made in the
// meantime must not be lost.
TEST_F(KeyValueStoreTest, CommitsWhileItSyncsToASlowDisk) {
  Fill();
  TestWorld world;
  auto& store = world.Add<KeyValueStore>(path);
  TempFolder killed, later;
  store.SetInt("gold", 100);
  store.Flush();
  RunWithThreads([&] {
    Disk::StandStillAfter(1);
    EXPECT_TRUE(RunUntil([] { return Disk::Waiting() > 0; }, [&] { world.Frames(1); }));
    for (int sold = 1; sold <= 3; ++sold) {
      store.SetInt("gold", 100 + sold);
      store.Delete("number " + std::to_string(sold));
      world.Frames(1);
    }
    fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
    Disk::GoOn();
  });
  store.SetInt("silver", 1);
  world.Frames(1);
  fs::copy(path.parent_path(), later.path, fs::copy_options::recursive);
  fs::remove(later.path / "settings.log");
  for (const auto* folder : {&killed, &later}) {
    KeyValueStore next(folder->path / "settings");
    EXPECT_EQ(next.GetInt("gold"), 103);
    EXPECT_FALSE(next.Has("number 3"));
    EXPECT_EQ(next.GetInt("number 4"), 4000);
    EXPECT_EQ(next.GetInt("silver"), folder == &later);
    EXPECT_FALSE(next.HasUsedBackup() || next.HasLosses());
  }
}

TEST_F(KeyValueStoreTest, KeepsTwoCopiesAgainAfterAFullDisk) {
  Fill();
  KeyValueStore store(path);
  {
    FullDisk full(fs::file_size(path.string() + ".log") + 100);
    for (int gold = 1; gold <= 3; ++gold) {
      store.SetInt("gold", gold);
      store.SetString("bag", std::string(200, 'x'));
      store.Delete("number " + std::to_string(gold));
      store.Flush();
      EXPECT_NE(store.Problem(), StorageProblem::None);
    }
  }
  for (int silver = 0; silver < 2; ++silver) {
    if (silver) store.SetInt("silver", silver);
    store.Flush();
    for (const char* damaged : {"settings", "settings.log"}) {
      TempFolder killed;
      fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
      WriteFile(killed.path / damaged, "damaged");
      KeyValueStore next(killed.path / "settings");
      EXPECT_EQ(next.GetInt("gold"), 3);
      EXPECT_EQ(next.GetInt("silver"), silver);
      EXPECT_FALSE(next.Has("number 3"));
      EXPECT_EQ(next.GetInt("number 4"), 4000);
      EXPECT_FALSE(next.HasLosses());
    }
  }
}

// The store can't write to settings.log, and reports that. Still no value may be lost when the game
// is killed, or when the settings file is damaged later.
TEST_F(KeyValueStoreTest, StoresAlsoWhereOnlyItsLogIsRefused) {
  Fill();
  const fs::path log = path.string() + ".log";
  fs::remove(log);
  fs::create_directory(log);
  TestWorld world;
  auto& store = world.Add<KeyValueStore>(path);
  world.Frames(10, 0.5);
  for (int second = 1; second <= 300; ++second) {
    store.SetInt("gold", second);
    store.SetString("bag", std::string(20'000, static_cast<char>('a' + second % 26)));
    RunWithThreads([&world] { world.Frames(2, 0.5); });
    ASSERT_NE(store.Problem(), StorageProblem::None);
    ASSERT_LT(fs::file_size(path.string() + "-wal"), 5'000'000u);
  }
  RunWithThreads([&world] { world.Frames(10, 0.5); });
  for (const char* damaged : {"", "settings"}) {
    TempFolder killed;
    fs::copy(path.parent_path(), killed.path);
    if (*damaged) WriteFile(killed.path / damaged, "damaged");
    KeyValueStore next(killed.path / "settings");
    EXPECT_EQ(next.GetInt("gold"), 300);
    EXPECT_EQ(next.GetString("bag"), store.GetString("bag"));
  }
  fs::remove(log);
  world.Frames(1);
  EXPECT_EQ(store.Problem(), StorageProblem::None);
}

// A full disk or a killed process can leave half of a commit at the end of settings.log. Commits
// that are written after that half must still be readable.
TEST_F(KeyValueStoreTest, WritesOnAfterAnUnfinishedCommit) {
  Fill();
  TempFolder killed, again;
  {
    KeyValueStore store(path);
    for (int gold = 1; gold <= 2; ++gold) {
      store.SetInt("gold", gold);
      store.Flush();
    }
    fs::copy(path.parent_path(), killed.path, fs::copy_options::recursive);
  }
  std::ofstream(killed.path / "settings.log", std::ios::app) << std::string("\x7f\0\0\0half", 8);
  {
    KeyValueStore next(killed.path / "settings");
    next.SetInt("gold", 3);
    next.Flush();
    fs::copy(killed.path, again.path, fs::copy_options::recursive);
  }
  WriteFile(again.path / "settings", "damaged");
  KeyValueStore last(again.path / "settings");
  EXPECT_EQ(last.GetInt("gold"), 3);
  EXPECT_FALSE(last.HasLosses());
}

TEST_F(KeyValueStoreTest, BelongsToOneCopyOfTheProgram) {
  Fill();
  auto first = std::make_unique<KeyValueStore>(path);
  // Since only one program may use the database at a time, SQLite needs no file for memory that
  // programs share (settings-shm). Such a file would crash the game on a full disk.
  EXPECT_FALSE(fs::exists(path.string() + "-shm"));
  KeyValueStore second(path);
  EXPECT_EQ(second.Problem(), StorageProblem::SecondCopy);
  EXPECT_FALSE(second.IsRead());
  first->SetInt("gold", 5);
  first.reset();
  second.Flush();
  EXPECT_EQ(second.GetInt("gold"), 5);
}

// A player pulls out a disk and puts it back while the game runs. In between, another run of the
// game may have begun on that disk. So when this run ends, it must not delete SQLite's log there.
// The test uses a hard link to give the new file the inode number of the old one: SQLite would take
// it for the same file.
TEST_F(KeyValueStoreTest, DeletesNothingOnADiskThatWasPutBack) {
  Fill();
  {
    KeyValueStore store(path);
    store.SetInt("gold", 5);
    store.Flush();
    const fs::path pulled = folder.path / "pulled";
    fs::rename(path.parent_path(), pulled);
    fs::create_directory(path.parent_path());
    fs::create_hard_link(pulled / "settings", path);
    WriteFile(path.string() + "-wal", "of the next game");
  }
  EXPECT_EQ(ReadFile(path.string() + "-wal"), "of the next game");
}

// A program that synchronizes two machines replaces the files one by one, while the game runs on
// both machines. Values of this machine must never be mixed with values of the other machine, even
// if the game is killed right after a file was replaced.
TEST_F(KeyValueStoreTest, GivesWayToAnotherMachinesFile) {
  for (const bool comesWithItsLog : {false, true}) {
    SCOPED_TRACE(comesWithItsLog);
    TempFolder here, there, killed;
    KeyValueStore other(there.path / "settings");
    other.SetInt("gold", 5000);
    other.SyncToDisk();
    other.SetInt("gold", 6000);
    other.Flush();
    {
      KeyValueStore store(here.path / "settings");
      for (int day = 1; day <= 9; ++day) {
        store.SetInt("gold", day);
        store.SetInt("wood", day);
        store.Flush();
      }
      for (const char* file : {"settings.log", "settings"}) {
        if (!comesWithItsLog && file != std::string("settings")) continue;
        fs::copy(there.path / file, here.path / "coming");
        fs::rename(here.path / "coming", here.path / file);
      }
      store.SetInt("gold", 10);
      store.Flush();
      EXPECT_EQ(store.WhyGone(), StorageProblem::Replaced);
      fs::copy(here.path, killed.path);
    }
    for (const auto* folder : {&here, &killed}) {
      KeyValueStore next(folder->path / "settings");
      EXPECT_EQ(next.GetInt("gold"), comesWithItsLog ? 6000 : 5000);
      EXPECT_FALSE(next.Has("wood"));
      EXPECT_FALSE(next.HasUsedBackup() || next.HasLosses());
    }
    EXPECT_EQ(KeyValueStore(here.path / "settings.damaged1").GetInt("gold"), 10);
  }
}

// A program that synchronizes two machines is interrupted while the game runs here. It has copied
// only a part of the other machine's settings file, or nothing of it, and in half of the cases also
// settings.log. The next run must find exactly the values that this run had at the end of its last
// frame.
TEST_F(KeyValueStoreTest, KeepsItsValuesWhenHalfAFileArrives) {
  struct Bag : Tracked {
    KeyValueStore& store;
    explicit Bag(KeyValueStore& ownStore) : store(ownStore) {}
    void Save() { store.SetInt("bag", store.GetInt("gold")); }
  };
  TempFolder there;
  KeyValueStore other(there.path / "settings");
  for (int day = 1; day <= 40; ++day) {
    other.SetInt("gold", 5000 + day);
    other.SetString("wood " + std::to_string(day), std::string(2000, 'w'));
    other.Flush();
  }
  other.SyncToDisk();
  const std::string whole = *ReadFile(there.path / "settings");
  other.SetInt("gold", 6000);
  other.Flush();
  for (int eighths = 0; eighths < 16; ++eighths) {
    SCOPED_TRACE(eighths);
    TempFolder here, killed, cut, byHand;
    {
      KeyValueStore store(here.path / "settings");
      Bag bag(store);
      store.Committing.Add(&bag, &Bag::Save);
      store.SetInt("gold", 5);
      store.SyncToDisk();
      store.SetInt("gold", 9);
      store.Flush();
      if (eighths >= 8)
        WriteFile(here.path / "settings.log", *ReadFile(there.path / "settings.log"));
      WriteFile(here.path / "settings", whole.substr(0, whole.size() * (eighths % 8) / 8));
      Disk disk(here.path);
      store.SetInt("gold", 10);
      store.Flush();
      EXPECT_EQ(store.WhyGone(), StorageProblem::Replaced);
      fs::copy(here.path, killed.path);
      fs::copy(BackupOf(here.path / "settings"), byHand.path / "settings");
      disk.Cut();
      Disk::Write(disk.Left().back(), cut.path);
    }
    for (const auto* folder : {&here, &killed, &cut, &byHand}) {
      KeyValueStore next(folder->path / "settings");
      EXPECT_EQ(next.GetInt("gold"), 10);
      EXPECT_EQ(next.GetInt("bag"), 10);
      EXPECT_EQ(next.All().size(), 3u);  // gold, bag and the number of commits
      EXPECT_FALSE(next.HasLosses());
    }
  }
}

// A synchronizing program was interrupted after it had copied only a part of another machine's
// settings file. At that time the game on this machine wasn't running: it had ended normally or was
// killed.
TEST_F(KeyValueStoreTest, KeepsItsValuesWhenHalfAFileArrivedBeforeTheStart) {
  for (const int others : {5, 500}) {
    TempFolder there;
    Play(there.path, others, "another machine's");
    const std::string whole = *ReadFile(there.path / "settings");
    for (const bool isKilled : {false, true}) {
      TempFolder here;
      const Saves killed = Play(here.path, 50, "my own");
      for (int eighths = 0; eighths < 8; ++eighths) {
        SCOPED_TRACE(testing::Message() << others << isKilled << eighths);
        TempFolder next;
        Disk::Write(isKilled ? killed : TextsIn(here.path), next.path);
        WriteFile(next.path / "settings", whole.substr(0, whole.size() * eighths / 8));
        KeyValueStore store(next.path / "settings");
        EXPECT_EQ(store.All(), KeyValueStore(here.path / "settings").All());
        EXPECT_FALSE(store.HasLosses());
      }
    }
  }
}

// A player copies other saves over the folder of this machine: a backup, or the saves of another
// machine. Many backup programs leave out log files, so half of the copies have no settings.log.
TEST_F(KeyValueStoreTest, TakesAFolderThatIsCopiedOverAnother) {
  TempFolder here, there, farAway, asBusy;
  std::vector<Saves> copies;
  auto keep = [&copies](const TempFolder& folder, int days) {
    copies.push_back(Play(folder.path, days, "older"));  // as a killed game leaves the folder
    copies.push_back(TextsIn(folder.path));
  };
  keep(there, 2);
  keep(farAway, 500);
  keep(asBusy, 28);
  keep(here, 20);
  for (std::size_t i = 0, whole = copies.size(); i < whole; ++i) {
    copies.push_back(copies[i]);
    copies.back().erase("settings.log");
  }
  // The folders that are overwritten. The first two belong to games that were killed after their
  // first and after their tenth commit. The third belongs to a game that ended normally.
  std::vector<Saves> overwritten{Play(here.path, 1, "today's"), Play(here.path, 10, "today's")};
  overwritten.push_back(TextsIn(here.path));
  for (const Saves& copy : copies) {
    TempFolder original;
    Disk::Write(copy, original.path);
    const StoredValues values = KeyValueStore(original.path / "settings").All();
    for (const Saves& before : overwritten) {
      // Skip one combination: a copy without settings.log, over the game that was killed after one
      // commit. That game may have begun with the copied file. Then the remaining settings.log does
      // belong to the copy.
      if (!copy.contains("settings.log") && &before == &overwritten.front()) continue;
      for (const bool isInPlace : {false, true}) {
        SCOPED_TRACE(testing::Message() << KeyValueLog::NumberOf(values)
                                        << (copy.contains("settings-wal") ? " killed" : "")
                                        << (copy.contains("settings.log") ? "" : " without its log")
                                        << " over " << &before - overwritten.data() << isInPlace);
        TempFolder next;
        Disk::Write(before, next.path);
        for (const auto& [file, text] : copy) {
          if (!isInPlace) fs::remove(next.path / file);
        }
        Disk::Write(copy, next.path);
        KeyValueStore store(next.path / "settings");
        EXPECT_EQ(store.All(), values);
        EXPECT_EQ(store.GetString("bag"), "older");
        EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
      }
    }
  }
}

// Both machines began with the same saves, and both have just deleted the same value. So their
// settings files look much alike. Still, the logs of the game that was killed here must not be
// applied to the settings file of the other machine.
TEST_F(KeyValueStoreTest, TakesACopiedFolderThatBeganWithTheSameSaves) {
  const auto play = [](const fs::path& folder, int days, const std::string& bag) {
    KeyValueStore store(folder / "settings");
    for (int day = 1; day <= days; ++day) {
      store.SetString("bag", bag + std::to_string(day));
      store.SetInt("on its way", day);
      store.Flush();
      store.Delete("on its way");
      store.Flush();
    }
    return TextsIn(folder);
  };
  TempFolder here;
  play(here.path, 5, "both ");
  const Saves both = TextsIn(here.path);
  const Saves killed = play(here.path, 9, "here ");
  for (int days = 1; days <= 12; ++days) {
    SCOPED_TRACE(days);
    TempFolder there, next, later;
    Disk::Write(both, there.path);
    play(there.path, days, "there ");
    Disk::Write(killed, next.path);
    WriteFile(next.path / "settings", *ReadFile(there.path / "settings"));
    KeyValueStore store(next.path / "settings");
    EXPECT_EQ(store.All(), KeyValueStore(there.path / "settings").All());
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
    // Later, the copied file gets damaged. Even then, the log of the killed game must not be used.
    store.SetInt("gold", 1);
    store.Flush();
    fs::copy(next.path, later.path);
    WriteFile(later.path / "settings", "damaged");
    EXPECT_EQ(KeyValueStore(later.path / "settings").All(), store.All());
  }
}

// The disk has room for the first page of SQLite's log, but not for the second. The next start must
// still recognize that log as its own.
TEST_F(KeyValueStoreTest, KnowsItsOwnLogAfterANearlyFullDisk) {
  KeyValueStore(path).SetInt("gold", 1);
  KeyValueStore store(path);
  for (int gold = 2; gold < 10; ++gold) {
    const FullDisk nearly(gold < 6 ? 32 << 10 : RLIM_INFINITY);
    store.SetInt("gold", gold);
    store.Flush();
    TempFolder killed;
    fs::copy(path.parent_path(), killed.path);
    EXPECT_EQ(KeyValueStore(killed.path / "settings").GetInt("gold"), gold);
    EXPECT_THAT(FilesBelow(killed.path), testing::SizeIs(3)) << "its own log is set aside";
  }
}

// Something else has emptied settings.log, for example a cleaning tool or the repair of a damaged
// file system. The other files still have all values, so the store must not report any loss.
TEST_F(KeyValueStoreTest, NeedsNoLogThatSomethingElseHasEmptied) {
  TempFolder here;
  for (const int days : {1, 9, 50}) {
    Saves killed = Play(here.path, days, "my own");
    killed["settings.log"].clear();
    TempFolder next;
    Disk::Write(killed, next.path);
    KeyValueStore store(next.path / "settings");
    EXPECT_EQ(store.All(), KeyValueStore(here.path / "settings").All()) << days;
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
  }
}

// Older versions gave the same mark (user_version) to all settings files, so the mark doesn't tell
// to which file a log belongs. The store still has to use the right log. After a power cut, often
// only SQLite's log has the commits of the last evening.
TEST_F(KeyValueStoreTest, ReadsTheFilesOfOlderVersions) {
  TempFolder here, there;
  Play(here.path, 50, "my own");
  const Saves yesterday = (PlayOlder(here.path, 51, 99), TextsIn(here.path));
  const Saves today = PlayOlder(here.path, 100, 200);
  Play(there.path, 50, "another machine's");
  const Saves others = (PlayOlder(there.path, 51, 150), TextsIn(there.path));
  // This game was killed while it moved the last commit from SQLite's log into the settings file:
  // the file has only one of that commit's two pages.
  Saves nothing, moving = today;
  constexpr std::size_t page = 16384, header = 24;
  const std::string& log = today.at("settings-wal");
  const std::size_t last = log.size() - 2 * page - header;
  const auto number = static_cast<std::size_t>(log[last - header + 3]);
  moving["settings"].replace((number - 1) * page, page, log, last, page);
  const struct {
    const Saves &killed, &copied;
    int gold;
  } cases[] = {
      {today, nothing, 200}, {moving, nothing, 200}, {today, yesterday, 99}, {today, others, 150}};
  for (const auto& [killed, copied, gold] : cases) {
    SCOPED_TRACE(&killed == &moving ? -gold : gold);
    TempFolder next;
    Disk::Write(killed, next.path);
    Disk::Write(copied, next.path);
    KeyValueStore store(next.path / "settings");
    EXPECT_EQ(store.GetInt("gold"), gold);
    EXPECT_EQ(store.GetInt("zinc"), gold);
    EXPECT_EQ(store.GetString("bag"), gold == 150 ? "another machine's" : "my own");
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
  }
  // A damaged log of SQLite must not crash the game.
  const std::string sound = today.at("settings-wal");
  for (int seed = 0; seed < Rounds(40); ++seed) {
    TempFolder next;
    Disk::Write(today, next.path);
    WriteFile(next.path / "settings-wal", sound);
    DamageFile(next.path / "settings-wal", seed);
    EXPECT_EQ(KeyValueStore(next.path / "settings").GetString("bag"), "my own");
  }
}

// A player has gone back to an older version of the game for an evening, and that version was
// killed. The settings file still has the mark (user_version) that the present version gave it, but
// SQLite's log has the mark of the older version.
TEST_F(KeyValueStoreTest, ReadsTheFilesOfAKilledOlderVersion) {
  for (const int last : {51, 150}) {
    SCOPED_TRACE(last);
    TempFolder here, next;
    Play(here.path, 50, "my own");
    Saves killed = PlayOlder(here.path, 51, last, KeepsMark::Yes);
    killed.erase("settings.log");
    Disk::Write(killed, next.path);
    KeyValueStore store(next.path / "settings");
    EXPECT_EQ(store.GetInt("gold"), last);
    EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
    EXPECT_FALSE(fs::exists(next.path / "settings-wal.damaged1"));
  }
}

TEST_F(KeyValueStoreTest, TakesTheBackupAlsoOnAFullDisk) {
  Fill();
  fs::resize_file(path, fs::file_size(path) / 2);
  {
    const FullDisk full;
    KeyValueStore store(path);
    EXPECT_TRUE(IsWhole(store));
    EXPECT_NE(store.Problem(), StorageProblem::None);
  }
  KeyValueStore store(path);
  EXPECT_TRUE(IsWhole(store));
  EXPECT_FALSE(store.HasLosses());
}

// A disk that is waking up, for example, refuses to read for a moment. The files are undamaged, so
// the store must wait instead of using its backup.
TEST_F(KeyValueStoreTest, WaitsForADiskThatRefusesForAMoment) {
  for (const bool isKilled : {false, true}) {
    TempFolder folder;
    Saves saves = Play(folder.path, 50, "my own");
    if (!isKilled) saves = TextsIn(folder.path);
    for (const int refusals : {1, 2, 4}) {
      int reads = refusals;
      for (int first = 0; first < reads; ++first) {
        SCOPED_TRACE(testing::Message() << isKilled << ' ' << first << " to " << first + refusals);
        TempFolder next;
        Disk::Write(saves, next.path);
        reads = 0;
        const RefusingDisk disk(next.path, [&](const fs::path&) {
          ++reads;
          return reads > first && reads <= first + refusals;
        });
        KeyValueStore store(next.path / "settings");
        for (int i = 0; i < refusals; ++i) store.Flush();
        EXPECT_EQ(store.GetInt("gold"), 50);
        EXPECT_EQ(store.GetString("bag"), "my own");
        EXPECT_FALSE(store.HasUsedBackup() || store.HasLosses());
      }
      EXPECT_GT(reads, 5);
    }
  }
}

TEST_F(KeyValueStoreTest, DoesWithoutAFileThatTheDiskHasLost) {
  TempFolder folder;
  const Saves saves = Play(folder.path, 50, "my own");
  for (const auto& [lost, text] : saves) {
    SCOPED_TRACE(lost);
    TempFolder next;
    Disk::Write(saves, next.path);
    {
      const auto sector = [file = &lost](const fs::path& read) { return read == *file; };
      const RefusingDisk disk(next.path, sector);
      KeyValueStore store(next.path / "settings");
      for (int i = 0; i < 10; ++i) store.Flush();
      EXPECT_EQ(store.GetInt("gold"), 50);
      EXPECT_FALSE(store.HasLosses());
    }
    KeyValueStore store(next.path / "settings");
    EXPECT_EQ(store.GetInt("gold"), 50);
    EXPECT_FALSE(store.HasLosses());
  }
}

// If the disk refuses to read the only remaining copy of the values, the store waits until the disk
// can read that copy.
TEST_F(KeyValueStoreTest, WaitsForTheLastCopyThatTheDiskRefuses) {
  Fill();
  fs::rename(BackupOf(path), folder.path / "elsewhere");
  for (const char* file : {"settings", "settings.backup", "settings.log"}) {
    bool isRefused = true;
    const auto refuses = [&](const fs::path& read) { return isRefused && read.filename() == file; };
    const RefusingDisk disk(path.parent_path(), refuses);
    KeyValueStore store(path);
    for (int i = 0; i < 20; ++i) store.Flush();
    EXPECT_EQ(store.Problem(), StorageProblem::DiskError);
    EXPECT_FALSE(store.IsRead());
    isRefused = false;
    store.Flush();
    EXPECT_TRUE(IsWhole(store));
    EXPECT_FALSE(store.HasLosses());
    store.SyncToDisk();
    WriteFile(path, "damaged");
  }
}

// The game is killed while the store recovers its values from other files.
// - Large texts are kept in the store for a while (see TransactionalFiles). They must always be
//   from the same commit as the other values.
// - A file that the disk can't read now may be readable at the next start. It must not bring older
//   values back.
TEST_F(KeyValueStoreTest, NeverMixesCommitsWhenItIsKilledWhileRecovering) {
  TempFolder here;
  const Saves whole = Play(here.path, 9, "my own");
  for (const char* refused : {"", "settings", "settings-wal"}) {
    SCOPED_TRACE(refused);
    Saves saves = whole;
    if (!*refused) {
      saves["settings"] = "damaged";
      saves.erase("settings-wal");
    }
    TempFolder folder;
    Disk::Write(saves, folder.path);
    const auto start = [&] {
      const RefusingDisk disk(folder.path, [&](const fs::path& file) { return file == refused; });
      KeyValueStore store(folder.path / "settings");
      for (int i = 0; i < 10; ++i) store.Flush();
    };
    const auto startAgain = [&] {
      TempFolder next;
      fs::copy(folder.path, next.path);
      KeyValueStore store(next.path / "settings");
      EXPECT_EQ(store.GetInt("gold"), 9);
      EXPECT_FALSE(store.Has(KeyValueStore::mixedKey) || store.HasLosses());
    };
    EXPECT_GT(KilledBetweenWrites(folder.path).Run(start, startAgain), 10);
  }
}

TEST_F(KeyValueStoreTest, DoesNotReplaceABusyFile) {
  KeyValueStore(path).SetInt("gold", 5);
  sqlite3* other = nullptr;
  sqlite3_open(path.c_str(), &other);
  ASSERT_EQ(sqlite3_exec(other,
                         "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE;"
                         "DELETE FROM settings WHERE key = 'none'",
                         nullptr, nullptr, nullptr),
            SQLITE_OK);
  {
    KeyValueStore store(path);
    store.SetInt("gold", 0);
  }
  sqlite3_close(other);
  EXPECT_EQ(KeyValueStore(path).GetInt("gold"), 5);
}

}  // namespace engine
