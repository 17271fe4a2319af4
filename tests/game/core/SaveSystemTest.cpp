#include <sys/stat.h>

#include <future>

#include "engine/device/Files.h"
#include "game/core/Checksum.h"
#include "game/core/FileSystem.h"
#include "game/core/SavedRecords.h"
#include "game/core/TransactionalFiles.h"
#include "game/foundation/CurrencyType.h"
#include "tests/FullDisk.h"
#include "tests/OtherThreads.h"
#include "tests/PowerCut.h"
#include "tests/Unprivileged.h"
#include "tests/game/Saves.h"
#include "tests/game/core/CoreTest.h"

namespace game {
namespace {

using testing::ElementsAre;

struct Record {
  std::string name;
  int amount = 7;
  static void Describe(engine::Description<Record>& d) {
    d.Field("name", &Record::name).Field("amount", &Record::amount);
  }
};

class SaveSystemTest : public CoreTest {
 protected:
  // Returns the text of a save file without its checksum.
  std::optional<std::string> FileAt(const char* path) {
    auto text = engine::ReadFile(folder.path / path);
    if (text) TakeChecksum(*text);
    return text;
  }
  // Saves an object, and waits until its file is on the disk.
  template <class T>
  void SaveInFile(const std::string& key, const T& object) {
    SaveObject(key, object);
    Store().SyncToDisk();
  }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds); ++i) {
      engine::RunWithThreads([this] { world->Run(1); });
    }
  }
  // Removes the save folder, as if the player had pulled out its disk. "other" gets a copy of the
  // folder.
  void PullOut(const engine::TempFolder& other) {
    std::filesystem::copy(folder.path, other.path, std::filesystem::copy_options::recursive);
    std::filesystem::remove_all(folder.path);
  }
};

}  // namespace

// Each saved text is in two files: the file itself and its backup. After a power cut, one of them
// may be empty or missing.
TEST_F(SaveSystemTest, RepairsDamagedFilesFromTheirBackup) {
  SaveInFile("Quests", Record{"T1"});
  const std::string sound = *engine::ReadFile(folder.path / "Quests.qvx");
  std::string nameless = sound;
  nameless[nameless.find("$sum")] ^= 1;
  std::string otherNumber = sound;
  otherNumber[otherNumber.find('7')] = '9';
  struct Damage {
    std::string text;
    bool isTold, isKept;
  };
  const Damage damages[] = {
      {"{\"name\": \"T", true, true},
      {otherNumber, true, true},
      {"", true, false},  // empty files aren't kept as "damaged" files
      {"gone", true, false},
      // Here only the name of the checksum's field is damaged, and the checksum still fits the
      // text. The game reports no damage, but must write the file anew: without a readable
      // checksum, it couldn't detect further damage.
      {nameless, false, false}};
  int kept = 0;
  for (const char* name : {"Quests.qvx", "Quests.qvx.backup"}) {
    const bool isBackup = engine::BackupOf("Quests.qvx") == name;
    for (const auto& [text, isTold, isKept] : damages) {
      SCOPED_TRACE(name + (": " + text));
      engine::WriteFile(folder.path / name, text);
      if (text == "gone") std::filesystem::remove(folder.path / name);
      Restart();
      EXPECT_TRUE(SaveSystem::FileExists("Quests"));
      EXPECT_EQ(LoadObject<Record>("Quests").name, "T1");
      EXPECT_EQ(SaveSystem::Damaged().contains("Quests"), isTold && !isBackup);
      Store().SyncToDisk();
      EXPECT_EQ(engine::ReadFile(folder.path / "Quests.qvx"), sound);
      EXPECT_EQ(engine::ReadFile(folder.path / "Quests.qvx.backup"), sound);
      if (isKept && !isBackup) {
        EXPECT_EQ(engine::ReadFile(folder.path / ("Quests.qvx.damaged" + std::to_string(++kept))),
                  text);
      }
    }
  }
  EXPECT_EQ(engine::FilesBelow(folder.path).size(), 6u + static_cast<std::size_t>(kept));
}

TEST_F(SaveSystemTest, KeepsDamagedFilesForALaterRepair) {
  SaveInFile("Quests", Record{"T1"});
  for (const char* name : {"Quests.qvx", "Quests.qvx.backup"}) {
    engine::WriteFile(folder.path / name, "{\"na");
  }
  Restart();
  EXPECT_EQ(LoadObject<Record>("Quests").name, "");
  EXPECT_EQ(SaveSystem::Damaged(),
            (std::map<std::string, RecoveryResult>{{"Quests", RecoveryResult::Lost}}));
  for (const char* name : {"T2", "T3"}) SaveInFile("Quests", Record{name});
  for (const char* name : {"Quests.qvx", "Quests.qvx.backup"}) {
    EXPECT_EQ(FileAt(name), R"({"name":"T3","amount":7})");
    EXPECT_EQ(FileAt((std::string(name) + ".damaged1").c_str()), "{\"na");
    EXPECT_FALSE(FileAt((std::string(name) + ".damaged2").c_str()));
  }
}

// The disk can't read the two files of a text: first only for a moment, then until something else
// has been saved under the same key. The files must stay where they are until the new text is
// safely on the disk.
TEST_F(SaveSystemTest, KeepsFilesThatCannotBeRead) {
  const std::string files[] = {"Chest.qvx", "Chest.qvx.backup"};
  SaveInFile("Chest", Record{"T1"});
  const std::string sound = *engine::ReadFile(folder.path / files[0]);
  auto refuse = [&] {
    for (const std::string& name : files) {
      rename(folder.path / name, folder.path / (name + ".away"));
      create_symlink(folder.path / name, folder.path / name);
    }
    Restart();
    EXPECT_EQ(SaveSystem::ProblemOfReading(), engine::StorageProblem::None);
  };
  auto obey = [&] {
    for (const std::string& name : files) {
      rename(folder.path / (name + ".away"), folder.path / name);
    }
  };
  refuse();
  auto waking = std::async(std::launch::async, [&obey] {
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    obey();
  });
  EXPECT_EQ(LoadObject<Record>("Chest").name, "T1");
  EXPECT_THAT(SaveSystem::Damaged(), testing::IsEmpty());
  waking.get();

  refuse();
  EXPECT_EQ(LoadObject<Record>("Chest").name, "");
  EXPECT_EQ(SaveSystem::Damaged(),
            (std::map<std::string, RecoveryResult>{{"Chest", RecoveryResult::Refused}}));
  obey();
  // LoadAsItIs, which the game uses for a copy of all saves, reads the file again although it was
  // refused before.
  EXPECT_EQ(LoadAsItIs("Chest"), R"({"name":"T1","amount":7})");
  {
    const engine::FullDisk full;
    SaveObject("Chest", Record{"T2"});
    world->Frames(5, 1);
    for (const std::string& name : files) EXPECT_EQ(engine::ReadFile(folder.path / name), sound);
  }
  engine::Disk disk(folder.path);
  Store().Flush();
  const engine::TempFolder killed;
  std::filesystem::copy(folder.path, killed.path, std::filesystem::copy_options::recursive);
  EXPECT_EQ(ReadSaves(killed.path).at("Chest, a file"), R"({"name":"T2","amount":7})");
  for (const std::string& name : files) {
    EXPECT_EQ(engine::ReadFile(killed.path / (name + ".damaged1")), sound);
  }
  Store().SyncToDisk();
  disk.Cut();
  for (const auto& left : disk.Left()) {
    const engine::TempFolder cut;
    engine::Disk::Write(left, cut.path);
    const bool isNew = ReadSaves(cut.path)["Chest, a file"] == R"({"name":"T2","amount":7})";
    const auto kept = engine::FilesBelow(cut.path);
    EXPECT_TRUE(std::ranges::any_of(kept, [&](const std::filesystem::path& file) {
      return file.extension() == (isNew ? ".damaged1" : ".qvx") &&
             engine::ReadFile(cut.path / file) == sound;
    }));
  }
}

// Another program has replaced the settings file by a part of the settings file of another machine.
// The money is saved in the settings, the chest in its own file. The next run must find both as
// they were at the same moment.
TEST_F(SaveSystemTest, KeepsItemsAndMoneyWhenTheSettingsAreReplaced) {
  Store().SetInt("Gold", 100);
  SaveInFile("Chest", Record{"T1"});
  Store().SetInt("Gold", 50);
  SaveObject("Chest", Record{"T2"});
  engine::WriteFile(folder.path / "settings", "SQLite format 3");
  Run(1);
  EXPECT_EQ(SaveSystem::Problem(), engine::StorageProblem::Replaced);
  Restart();
  EXPECT_EQ(Store().GetInt("Gold"), 50);
  EXPECT_EQ(LoadObject<Record>("Chest").name, "T2");
}

TEST_F(SaveSystemTest, UsesTheBackupAfterAnyDamage) {
  SaveInFile("Ids", Envelope<int>{{1, 20, 300}});
  const std::string sound = *engine::ReadFile(folder.path / "Ids.qvx");
  std::vector<std::string> texts{R"({"Objectr":[1,2,3]})", R"({"Objects":5})", "5", "[]"};
  for (std::size_t bit = 0; bit < sound.size() * 8; ++bit) {
    texts.push_back(sound);
    texts.back()[bit / 8] = static_cast<char>(sound[bit / 8] ^ (1 << bit % 8));
  }
  for (const std::string& damaged : texts) {
    engine::WriteFile(folder.path / "Ids.qvx", damaged);
    ASSERT_THAT(LoadList<int>("Ids"), ElementsAre(1, 20, 300)) << damaged;
    Store().SyncToDisk();
    ASSERT_EQ(engine::ReadFile(folder.path / "Ids.qvx"), sound);
  }
}

// The text can't be written to its file, because a folder has the same name. The game must keep the
// text until the file can be written.
TEST_F(SaveSystemTest, KeepsATextWhoseFileCannotBeWritten) {
  std::filesystem::create_directories(folder.path / "Quests.qvx" / "in the way");
  SaveObject("Quests", Record{"T1"});
  Run(5);
  EXPECT_NE(SaveSystem::Problem(), engine::StorageProblem::None);
  Restart();
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T1");
  std::filesystem::remove_all(folder.path / "Quests.qvx");
  Run(5);
  EXPECT_EQ(SaveSystem::Problem(), engine::StorageProblem::None);
  EXPECT_EQ(FileAt("Quests.qvx"), R"({"name":"T1","amount":7})");
}

// The player pulls out the memory stick, plays on another machine, and puts the stick back. While
// the stick is missing, all saves seem to be gone. The game must not save this empty state to the
// stick later.
TEST_F(SaveSystemTest, SavesNothingAfterItsDiskWasRemoved) {
  for (const int seconds : {0, 3}) {
    SCOPED_TRACE(seconds);
    Store().SetInt("Gold", 100);
    SaveInFile("Chest", Record{"T1"});
    const engine::TempFolder elsewhere;
    PullOut(elsewhere);
    EXPECT_EQ(SaveSystem::ProblemOfReading(), engine::StorageProblem::DiskGone);
    SaveObject("Chest", LoadObject<Record>("Chest"));
    Store().SetInt("Gold", 50);
    Run(seconds);
    EXPECT_FALSE(exists(folder.path));
    engine::KeyValueStore(elsewhere.path / "settings").SetInt("Gold", 5000);
    rename(elsewhere.path, folder.path);
    Run(5);
    EXPECT_EQ(SaveSystem::Problem(), engine::StorageProblem::DiskGone);
    Store().SetInt("Gold", 20);
    Restart();
    EXPECT_EQ(Store().GetInt("Gold"), 5000);
    EXPECT_EQ(LoadObject<Record>("Chest").name, "T1");
  }
}

// A background thread is about to write a text when the disk is replaced by another one. The text
// must not end up on the new disk.
TEST_F(SaveSystemTest, WritesNoWaitingTextToAnotherDisk) {
  SaveInFile("Chest", Record{"T1"});
  SaveObject("Chest", Record{"T2"});
  const engine::TempFolder elsewhere;
  const char* files[] = {"Chest.qvx", "Chest.qvx.backup"};
  engine::RunWithThreads([&] {
    // Lets the thread write the settings, and stops it before it writes the texts.
    engine::Disk::StandStillAfter(1);
    EXPECT_TRUE(engine::RunUntil([] { return engine::Disk::Waiting() > 0; },
                                 [this] { world->Frames(1, 0.1); }));
    PullOut(elsewhere);
    for (const char* file : files) engine::WriteFile(elsewhere.path / file, "another evening");
    rename(elsewhere.path, folder.path);
    engine::Disk::GoOn();
  });
  Run(5);
  for (const char* file : files) EXPECT_EQ(FileAt(file), "another evening");
}

// The disk is full for an hour. If the process is killed during that hour, everything that was
// saved before it must still be there.
TEST_F(SaveSystemTest, KeepsEverythingWhileTheDiskIsFull) {
  Store().SetInt("Gold", 100);
  SaveInFile("Quests", Record{"T1"});
  std::optional<engine::FullDisk> full(std::in_place);
  for (int minute = 1; minute <= 60; ++minute) {
    Store().SetInt("Gold", 100 - minute);
    SaveObject("Quests", Record{"T" + std::to_string(minute)});
    world->Frames(60, 1);
    EXPECT_NE(SaveSystem::Problem(), engine::StorageProblem::None);
  }
  full.reset();
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T60");
  engine::TempFolder killed;
  std::filesystem::copy(folder.path, killed.path, std::filesystem::copy_options::recursive);
  const Texts found = ReadSaves(killed.path);
  EXPECT_EQ(found.at("Gold"), "100");
  EXPECT_EQ(found.at("Quests, a file"), R"({"name":"T1","amount":7})");

  Run(5);
  EXPECT_EQ(SaveSystem::Problem(), engine::StorageProblem::None);
  Restart();
  EXPECT_EQ(Store().GetInt("Gold"), 40);
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T60");
}

TEST_F(SaveSystemTest, ReportsFilesThatMayNotBeRead) {
  const std::string events = CharacterKey("ab12cd34", "Events");
  SaveObject("Inventory", Record{"T1"});
  SaveInFile(events, Record{"T2"});
  world.reset();
  const bool isTried = engine::RunUnprivileged(folder.path, [&] {
    Restart();
    EXPECT_EQ(SaveSystem::ProblemOfReading(), engine::StorageProblem::None);
    for (const char* locked : {"Inventory.qvx", "PlayerData/Char_ab12cd34"}) {
      chmod((folder.path / locked).c_str(), 0);
      EXPECT_EQ(SaveSystem::ProblemOfReading(), engine::StorageProblem::NoAccess) << locked;
      chmod((folder.path / locked).c_str(), 0700);
    }
    EXPECT_EQ(SaveSystem::ProblemOfReading(), engine::StorageProblem::None);
  });
  Restart();
  if (!isTried) GTEST_SKIP() << "only root can run this as another user";
}

TEST_F(SaveSystemTest, DeletesFilesWithTheNextCommit) {
  const std::string quests = CharacterKey("ab12cd34", "Quests");
  SaveInFile(quests, Record{"T1"});
  SaveObject(CharacterKey("ab12cd34", "New"), Record{"T3"});
  SaveSystem::DeleteFolder("PlayerData/Char_ab12cd34");
  EXPECT_EQ(LoadObject<Record>(quests).name, "");
  EXPECT_FALSE(SaveSystem::FileExists(quests));
  EXPECT_TRUE(FileAt("PlayerData/Char_ab12cd34/Quests.qvx"));
  Store().SyncToDisk();
  EXPECT_FALSE(std::filesystem::exists(folder.path / "PlayerData/Char_ab12cd34"));
}

// An old version of the game was killed after it had committed some texts, but before it had
// written them to their files. The present version must write them.
TEST_F(SaveSystemTest, FinishesTheFilesOfAnOldVersionThatWasKilled) {
  for (const char* key : {"Bag", "Chest", "Gone"}) SaveInFile(key, Envelope<int>{{1}});
  const std::string bag = WithChecksum(R"({"Objects":[2]})"),
                    chest = WithChecksum(R"({"Objects":[3]})");
  engine::WriteTemp(folder.path / "Bag.qvx", bag);
  const std::string before = ChecksumOf(*engine::ReadFile(folder.path / "Chest.qvx"));
  auto note = [&before](const std::string& key, const std::string& sum, const std::string& text) {
    return R"({"key":")" + key + R"(","sum":")" + sum + R"(","text":)" + engine::ToJson(text) +
           R"(,"before":")" + before + R"(","isAnew":false})";
  };
  Store().SetString("UnfinishedFiles", R"({"Objects":[)" + note("Bag", ChecksumOf(bag), "") + "," +
                                           note("Chest", "", chest) + "," + note("Gone", "", "") +
                                           "]}");
  for (int start = 0; start < 2; ++start) {
    Restart();
    EXPECT_THAT(LoadList<int>("Bag"), ElementsAre(2));
    EXPECT_THAT(LoadList<int>("Chest"), ElementsAre(3));
    EXPECT_FALSE(SaveSystem::FileExists("Gone"));
    Store().SyncToDisk();
    EXPECT_FALSE(Store().Has("UnfinishedFiles"));
  }
}

// The game was killed while a text in the KeyValueStore was still waiting to be written to its
// file. Then the player has used an old version, which reads and writes only the files. So the file
// is newer than the waiting text, and must not be overwritten.
TEST_F(SaveSystemTest, PrefersFilesThatAnOldVersionHasSavedSince) {
  SaveInFile("Bag", Envelope<int>{{1, 3}});
  Store().SetString("File/Bag", R"({"Objects":[1,2]})");
  Store().SetString("UnfinishedFiles", R"({"Objects":[]})");
  Restart();
  EXPECT_THAT(LoadList<int>("Bag"), ElementsAre(1, 3));
}

// The settings and their log are damaged, so the game uses the backup of the settings. In this
// backup, a text is still waiting to be written to its file. But the file has got a newer text
// since then, which must not be overwritten.
TEST_F(SaveSystemTest, IgnoresOldTextsInDamagedSettings) {
  SaveObject("Bag", Envelope<int>{{1}});
  Store().Flush();
  const engine::StoredValues values = Store().All();
  SaveInFile("Bag", Envelope<int>{{1, 2}});
  world.reset();
  engine::KeyValueFile::WriteWhole(folder.path / "settings.backup", values);
  for (const char* name : {"settings", "settings.log"}) {
    engine::WriteFile(folder.path / name, "damaged");
  }
  for (int start = 0; start < 2; ++start) {
    Restart();
    EXPECT_THAT(LoadList<int>("Bag"), ElementsAre(1, 2));
  }
}

TEST_F(SaveSystemTest, AcceptsFilesThatThePlayerHasRestored) {
  SaveInFile("Bag", Envelope<int>{{1}});
  const std::string old = *engine::ReadFile(folder.path / "Bag.qvx");
  SaveObject("Bag", Envelope<int>{{2}});
  world.reset();
  engine::WriteFile(folder.path / "Bag.qvx", old);
  Restart();
  EXPECT_THAT(LoadList<int>("Bag"), ElementsAre(1));
  EXPECT_THAT(SaveSystem::Damaged(), testing::IsEmpty());
}

TEST_F(SaveSystemTest, KeepsListsAndDictionariesInTheirEnvelopes) {
  SaveList(CharacterKey("ab12cd34", "Events"), std::vector<Record>{{"a", 1}});
  Store().SyncToDisk();
  EXPECT_EQ(FileAt("PlayerData/Char_ab12cd34/Events.qvx"),
            R"({"Objects":[{"name":"a","amount":1}]})");
  std::map<std::string, int> events{{"night", 2}, {"snow", 3}};
  SaveDictionary("Events", events);
  Store().SyncToDisk();
  EXPECT_EQ(FileAt("Events.qvx"),
            R"({"Objects":[{"key":"night","value":2},{"key":"snow","value":3}]})");
  EXPECT_EQ((LoadDictionary<std::string, int>("Events")), events);
  engine::WriteFile(folder.path / "Events.qvx",
                    R"({"Objects":[{"key":"a","value":1},{"key":"a","value":2}]})");
  EXPECT_EQ((LoadDictionary<std::string, int>("Events")), (std::map<std::string, int>{{"a", 1}}));

  SaveListPrefs("Ids", std::vector<std::string>{"x", "y"});
  EXPECT_THAT(Store().GetString("Ids"), testing::HasSubstr("\n"));
  Restart();
  EXPECT_THAT(LoadListPrefs<std::string>("Ids"), ElementsAre("x", "y"));
  Store().SetString("Ids", "no JSON");
  EXPECT_TRUE(LoadListPrefs<std::string>("Ids").empty());
  EXPECT_TRUE(LoadList<int>("Never").empty());

  EXPECT_THAT(*TryParseArrayFromJson<int>(R"({"objects": [1, 2]})"), ElementsAre(1, 2));
  EXPECT_FALSE(TryParseArrayFromJson<int>("<html>"));
}

TEST_F(SaveSystemTest, ReadsTimesAsPlainDigits) {
  SaveSystem::SaveTime(638'450'000'000'000'007, "Time");
  EXPECT_EQ(SaveSystem::LoadTime("Time"), 638'450'000'000'000'007);
  for (const char* text : {"-5", " 5", "5 ", "5,000", "", "99999999999999999999"}) {
    Store().SetString("Time", text);
    EXPECT_EQ(SaveSystem::LoadTime("Time"), 0) << text;
  }
  SaveSystem::SaveCurrency(CurrencyType::Crystals, 12, "Storage");
  EXPECT_EQ(Store().GetInt("CrystalsStorage"), 12);
  EXPECT_EQ(SaveSystem::LoadCurrency(CurrencyType::Gold, "Storage"), 0);
}

// Ids and paths can come from a copy of saves that somebody has manipulated. They must not lead out
// of the save folder.
TEST_F(SaveSystemTest, NeverLeavesItsFolder) {
  engine::WriteFile(folder.path / "precious", "");
  SaveSystem::SetFolder(folder.path / "saves");
  EXPECT_THROW(SaveSystem::SaveText("../precious", "x"), std::invalid_argument);
  EXPECT_THROW(SaveSystem::DeleteFolder("PlayerData/Char_/../../.."), std::invalid_argument);
  EXPECT_THROW(FileSystem::SaveFile({"/tmp/quillmor", "x"}, folder.path), std::invalid_argument);
  EXPECT_THROW(FileSystem::SaveFile({"a/../../b", "x"}, folder.path), std::invalid_argument);
  EXPECT_TRUE(LoadList<int>("../precious").empty());
  EXPECT_TRUE(FileAt("precious"));

  FileSystem::SaveFile({"deep/er/file.qvx", "Їжак"}, folder.path / "copy");
  FileSystem::SaveFile({"file..qvx", "2"}, folder.path / "copy");
  auto files = FileSystem::GetFilesData(folder.path / "copy");
  ASSERT_EQ(files.size(), 2u);
  EXPECT_EQ(files[0].relativePath, "deep/er/file.qvx");
  EXPECT_EQ(files[0].contents, "Їжак");
  FileSystem::DeleteDirectory(folder.path / "copy");
  EXPECT_TRUE(FileSystem::GetFilesData(folder.path / "copy").empty());
}

}  // namespace game
