#include <thread>

#include "engine/device/Files.h"
#include "game/core/FileSystem.h"
#include "game/core/SavedFiles.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seal.h"
#include "game/foundation/CurrencyType.h"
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
  // Without its seal.
  std::optional<std::string> FileAt(const char* path) {
    auto text = engine::ReadFile(folder.path / path);
    if (text) BreakSeal(*text);
    return text;
  }
  // Until there is this text, or for some seconds.
  void RestUntil(const char* path, std::string_view text) {
    for (int i = 0; i < 1000 && FileAt(path) != text; ++i) {
      world->Run(0.1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));  // the disk has its own clock
    }
    EXPECT_EQ(FileAt(path), text);
  }
  template <class T>
  void SaveInAFrame(const std::string& key, const T& object) {
    SaveObject(key, object);
    Store().Flush();
  }
};

}  // namespace

TEST_F(SaveSystemTest, LoadsTheBackupOfADamagedFile) {
  for (const char* name : {"T1", "T2", "T3"}) SaveInAFrame("Quests", Record{name});
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T3");
  for (const char* damaged : {"{\"name\": \"T", ""}) {
    engine::WriteFile(folder.path / "Quests.qvx", damaged);
    EXPECT_EQ(LoadObject<Record>("Quests").name, "T2");
    EXPECT_EQ(FileAt("Quests.qvx"), damaged);
    EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T2","amount":7})");
  }
  // The next save must not replace the good backup by the damaged file.
  SaveInAFrame("Quests", Record{"T4"});
  EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T2","amount":7})");
  SaveSystem::DeleteFile("Quests");
  EXPECT_EQ(LoadObject<Record>("Quests").name, "");
}

TEST_F(SaveSystemTest, TakesNoDamagedListForAnEmptyOne) {
  SaveInAFrame("Ids", Envelope<int>{{1, 2}});
  SaveInAFrame("Ids", Envelope<int>{{1, 2, 3}});
  for (const char* damaged : {R"({"Objectr":[1,2,3]})", R"({"Objects":5})", "5", "[]"}) {
    engine::WriteFile(folder.path / "Ids.qvx", damaged);
    EXPECT_THAT(LoadList<int>("Ids"), ElementsAre(1, 2)) << damaged;
    SaveInAFrame("Ids", Envelope<int>{{4}});
    EXPECT_EQ(FileAt("Ids.qvx.backup"), R"({"Objects":[1,2]})") << damaged;
  }
}

TEST_F(SaveSystemTest, TakesTheBackupForAnyFlippedBit) {
  SaveInAFrame("Ids", Envelope<int>{{1, 20, 300}});
  SaveInAFrame("Ids", Envelope<int>{{1, 20, 300}});
  const std::string sound = *engine::ReadFile(folder.path / "Ids.qvx");
  for (std::size_t bit = 0; bit < sound.size() * 8; ++bit) {
    std::string damaged = sound;
    damaged[bit / 8] = static_cast<char>(damaged[bit / 8] ^ (1 << bit % 8));
    engine::WriteFile(folder.path / "Ids.qvx", damaged);
    ASSERT_THAT(LoadList<int>("Ids"), ElementsAre(1, 20, 300)) << damaged;
  }
}

TEST_F(SaveSystemTest, KeepsEachTextTwiceOnceItRests) {
  SaveInAFrame("Quests", Record{"T1"});
  SaveInAFrame("Quests", Record{"T2"});
  EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T1","amount":7})");
  RestUntil("Quests.qvx.backup", R"({"name":"T2","amount":7})");

  // What is damaged is mended, and kept for whoever can read more of it.
  engine::WriteFile(folder.path / "Quests.qvx", "{\"name\": \"T");
  Restart();
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T2");
  EXPECT_EQ(SaveSystem::Damaged(), (std::map<std::string, Rescue>{{"Quests", Rescue::FromBackup}}));
  RestUntil("Quests.qvx", R"({"name":"T2","amount":7})");
  EXPECT_EQ(FileAt("Quests.qvx.damaged1"), "{\"name\": \"T");

  // Also when its owner saves at once; and never by a damaged text.
  engine::WriteFile(folder.path / "Quests.qvx", "{\"name\"");
  Restart();
  LoadObject<Record>("Quests");
  SaveInAFrame("Quests", Record{"T3"});
  EXPECT_EQ(FileAt("Quests.qvx.damaged2"), "{\"name\"");
  EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T2","amount":7})");
  engine::WriteFile(folder.path / "Quests.qvx", "{\"name");
  Store().TidyUp();
  EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T2","amount":7})");

  for (const char* name : {"Quests.qvx", "Quests.qvx.backup"}) {
    engine::WriteFile(folder.path / name, "{\"na");
  }
  Restart();
  EXPECT_EQ(LoadObject<Record>("Quests").name, "");
  EXPECT_EQ(SaveSystem::Damaged(), (std::map<std::string, Rescue>{{"Quests", Rescue::Lost}}));
  SaveInAFrame("Quests", Record{"T4"});
  SaveInAFrame("Quests", Record{"T5"});
  for (const char* kept : {"Quests.qvx.damaged4", "Quests.qvx.damaged5"}) {
    EXPECT_EQ(FileAt(kept), "{\"na");
  }
  EXPECT_EQ(FileAt("Quests.qvx.backup"), R"({"name":"T4","amount":7})");
}

// Power cuts leave files without a text, or take their names, too.
TEST_F(SaveSystemTest, WritesAnewWhatIsEmptyOrGone) {
  const auto file = folder.path / "Quests.qvx";
  SaveInAFrame("Quests", Record{"T1"});
  RestUntil("Quests.qvx.backup", R"({"name":"T1","amount":7})");
  const std::string sound = *engine::ReadFile(file);
  std::string nameless = sound;
  nameless[nameless.find("$sum")] ^= 1;
  for (const char* text : {"", "gone", nameless.c_str()}) {
    SCOPED_TRACE(text);
    engine::WriteFile(file, text);
    if (text == std::string("gone")) std::filesystem::remove(file);
    Restart();
    EXPECT_TRUE(SaveSystem::FileExists("Quests"));
    EXPECT_EQ(LoadObject<Record>("Quests").name, "T1");
    // A sum tells as well without its name, but not what happens to it next.
    EXPECT_EQ(SaveSystem::Damaged().contains("Quests"), text != nameless);
    RestUntil("Quests.qvx", R"({"name":"T1","amount":7})");
    for (int i = 0; i < 1000 && engine::ReadFile(file) != sound; ++i) world->Run(0.1);
    EXPECT_EQ(engine::ReadFile(file), sound);
    EXPECT_FALSE(std::filesystem::exists(file.string() + ".damaged1")) << "nobody can mend nothing";
  }
}

TEST_F(SaveSystemTest, SavesLaterWhatItCantSaveNow) {
  // A folder stands where the file belongs.
  std::filesystem::create_directories(folder.path / "Quests.qvx" / "in the way");
  SaveObject("Quests", Record{"T1"});
  SaveInAFrame("Quests", Record{"T2"});
  EXPECT_NE(SaveSystem::Problem(), engine::StorageProblem::None);
  EXPECT_EQ(LoadObject<Record>("Quests").name, "T2");
  std::filesystem::remove_all(folder.path / "Quests.qvx");
  for (int second = 0; second < 5; ++second) world->Frames(60);
  EXPECT_EQ(SaveSystem::Problem(), engine::StorageProblem::None);
  EXPECT_EQ(FileAt("Quests.qvx"), R"({"name":"T2","amount":7})");
}

TEST_F(SaveSystemTest, DeletesWithTheFrame) {
  const std::string quests = CharacterKey("ab12cd34", "Quests");
  SaveInAFrame(quests, Record{"T1"});
  SaveInAFrame(quests, Record{"T2"});
  SaveObject(CharacterKey("ab12cd34", "New"), Record{"T3"});
  SaveSystem::DeleteFolder("PlayerData/Char_ab12cd34");
  EXPECT_EQ(LoadObject<Record>(quests).name, "");
  EXPECT_FALSE(SaveSystem::FileExists(quests));
  EXPECT_TRUE(FileAt("PlayerData/Char_ab12cd34/Quests.qvx"));
  Store().Flush();
  EXPECT_FALSE(std::filesystem::exists(folder.path / "PlayerData/Char_ab12cd34"));

  // A list that begins anew must not find the old one in its backup.
  SaveInAFrame("Ids", Envelope<int>{{1}});
  SaveInAFrame("Ids", Envelope<int>{{2}});
  SaveSystem::DeleteFile("Ids");
  SaveInAFrame("Ids", Envelope<int>());
  engine::WriteFile(folder.path / "Ids.qvx", "damaged");
  EXPECT_TRUE(LoadList<int>("Ids").empty());
}

TEST_F(SaveSystemTest, KeepsListsAndDictionariesInTheirEnvelopes) {
  SaveList(CharacterKey("ab12cd34", "Events"), std::vector<Record>{{"a", 1}});
  Store().Flush();
  EXPECT_EQ(FileAt("PlayerData/Char_ab12cd34/Events.qvx"),
            R"({"Objects":[{"name":"a","amount":1}]})");
  std::map<std::string, int> events{{"night", 2}, {"snow", 3}};
  SaveDictionary("Events", events);
  Store().Flush();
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

// Ids and paths may come from a restored save that somebody has changed.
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
