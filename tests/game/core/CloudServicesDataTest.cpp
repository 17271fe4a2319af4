#include "engine/content/Describe.h"
#include "engine/content/GZip.h"
#include "engine/device/Cipher.h"
#include "engine/device/Files.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/core/services/CloudServicesData.h"
#include "game/core/services/Encryptor.h"
#include "game/foundation/CurrencyType.h"
#include "tests/game/core/CoreTest.h"

namespace game {

struct CopyOfAllSaves : CoreTest {
  std::string MakeHero(const std::string& name) {
    std::string id = CharacterDatabase::CreateChar(Class::Mage, name);
    Store().SetInt("Gold" + id, 5);
    Store().SetFloat("CurrentExp" + id, 7.25f);
    CharacterDatabase::SetGearScore(120, id);
    SaveSystem::SaveText("Equipment" + id,
                         R"({"Objects":[{"Type":"","SerializedObject":"{\"id\":\"sword\"}"}]})");
    SaveObject(CharacterKey(id, "Location_field"), Envelope<int>{{1, 2}});
    return id;
  }
  template <class T>
  T Await(engine::Task<T> task) {
    for (int i = 0; i < 100'000 && !task.IsDone(); ++i) world->Frames(1);
    EXPECT_TRUE(task.IsDone());
    return task.Result();
  }
  std::string Copy() { return engine::ToJson(Await(CloudServicesData::Populate())); }
  // Replaces all saves by this copy. Returns false if the game has refused the copy.
  bool Restore(const std::string& text) {
    try {
      CloudServicesData::Unpack(text).SetCurrentData();
      world->Frames(1);
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }
};

TEST_F(CopyOfAllSaves, BringsEverythingToAnotherDevice) {
  const std::string ivo = MakeHero("Ivo"), ada = MakeHero("Ада");
  // Save the following data as old versions of the game did.
  SaveListPrefs("Inventory" + ada, std::vector{RawJson{}});
  SaveList(SharedKey("filters"), std::vector{3});
  SaveList("Storage", std::vector{4});
  SaveListPrefs("UsedPromocodes", std::vector<std::string>{"HELLO"});
  SaveSystem::SaveCurrency(CurrencyType::Orbs, 9, "Storage");
  Seeds::SetSeed("chest_seed_1", 77);
  const std::string copy = Copy();
  const std::string packed = Await(CloudServicesData::Pack(CloudServicesData::Unpack(copy)));
  EXPECT_TRUE(engine::IsGZip(packed));

  world.reset();
  for (const auto& each : std::filesystem::directory_iterator(folder.path)) remove_all(each.path());
  SaveSystem::SetFolder(folder.path);
  Restart();
  const std::string here = MakeHero("Olga");
  ASSERT_TRUE(Restore(packed));
  Restart();
  EXPECT_EQ(CharacterDatabase::CharacterIds(), (std::vector{ivo, ada}));
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), ivo);
  EXPECT_EQ(CharacterDatabase::GetName(ada), "Ада");
  EXPECT_EQ(CharacterDatabase::GetGearScore(ada), 120);
  EXPECT_EQ(LoadList<int>(CharacterKey(ivo, "Location_field")), (std::vector{1, 2}));
  EXPECT_EQ(Copy(), copy);
}

// PlayerDataTest is an experiment for developers: it packs a copy of all saves in several ways, to
// compare the sizes. It must pack the same data as the real copy.
TEST_F(CopyOfAllSaves, IsWhatTheExperimentMeasures) {
  MakeHero("Ivo");
  const engine::RegisteredClass& known = *engine::ClassByName("PlayerDataTest");
  auto bench = known.create();
  for (const char* step : {"DebugData", "SaveJsonFile", "SaveJsonCompressedGZipFile",
                           "SaveBinaryFile", "SaveJsonCompressedGZipFileString"}) {
    known.info().Method(step)->call(known.cast(bench.get()), nullptr);
  }
  auto written = [this](const char* ending) {
    return engine::ReadFile(folder.path / (std::string("CloudSaveData") + ending)).value_or("");
  };
  EXPECT_EQ(written(".dat"), Copy());
  EXPECT_EQ(engine::GUnzip(written(".compdat")), Copy());
  EXPECT_EQ(engine::FromBase64(written(".compdatstr")), written(".compdat"));
  EXPECT_GT(written(".binary").size(), 100u);
}

TEST_F(CopyOfAllSaves, ContainsAllDataOfTheSameMoment) {
  std::vector<std::string> ids;
  for (int i = 0; i < 12; ++i) ids.push_back(MakeHero(std::to_string(i)));
  const std::string moved(100'000, 'x');
  for (const auto& id : ids) SaveList(CharacterKey(id, "Chest"), std::vector{moved});
  world->Frames(1);
  // While the copy is being made, the last hero's item moves into the first hero's chest. The first
  // hero's data was already read by then, so it must be read again. Otherwise the item would be in
  // neither chest.
  auto task = CloudServicesData::Populate();
  world->Frames(1);
  CharacterDatabase::DeleteChar(ids[5]);
  SaveList(CharacterKey(ids.back(), "Chest"), std::vector<std::string>{});
  SaveList(CharacterKey(ids.front(), "Chest"), std::vector{moved, moved});
  const CloudServicesData data = Await(task);
  ASSERT_EQ(data.CharactersData.size(), 11u);
  EXPECT_GT(data.CharactersData.front().filesData.front().contents.size(), 2 * moved.size());
  EXPECT_LT(data.CharactersData.back().filesData.front().contents.size(), moved.size());
}

TEST_F(CopyOfAllSaves, KeepsHeroesThatItDoesntContain) {
  const std::string ivo = MakeHero("Ivo");
  SaveList("Storage", std::vector{4});
  ASSERT_TRUE(Restore(R"({"Crystals":3,"CharactersData":[{"Name":"","name":"nobody"}],
                         "intValues":[{"key":"GameRated","value":1},{"key":"Logger","value":1}]})"));
  EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{ivo});
  EXPECT_EQ(Store().GetInt("Gold" + ivo), 5);
  EXPECT_EQ(Store().GetInt("Crystals"), 3);
  EXPECT_EQ(Store().GetInt("GameRated"), 1);
  EXPECT_EQ(Store().GetInt("Logger"), 0);
  EXPECT_TRUE(LoadList<int>("Storage").empty());

  // A copy that an old version of the game has made doesn't contain all data of a hero. Data that
  // is missing in the copy must stay unchanged.
  Store().SetInt("GearScore" + ivo, 8);
  ASSERT_TRUE(Restore(R"({"CharactersData":[{"Name":")" + ivo + R"(","name":"Ada","Lvl":0}]})"));
  EXPECT_EQ(CharacterDatabase::GetName(ivo), "Ada");
  EXPECT_EQ(CharacterDatabase::GetLvl(ivo), 1);
  EXPECT_EQ(CharacterDatabase::GetGearScore(ivo), 8);
  EXPECT_TRUE(LoadList<int>("Equipment" + ivo).empty());
}

TEST_F(CopyOfAllSaves, NeverWritesOutsideTheSaveFolder) {
  MakeHero("Ivo");
  const std::string before = Copy();
  for (
      const char* bad :
      {"", "[]", "{\"Orbs\":", "\x1f\x8b damaged",
       R"({"Gold":9,"sharedFilesData":[{"relativePath":"../../x.qvx","contents":"x"}]})",
       R"({"Gold":9,"sharedFilesData":[{"relativePath":"/tmp/x.qvx","contents":"x"}]})",
       R"({"Gold":9,"CharactersData":[{"Name":"a"},{"Name":"../Shared"}]})",
       R"({"Gold":9,"CharactersData":[{"Name":"a/b"}]})",
       R"({"Gold":9,"CharactersData":[{"Name":"a","filesData":[{"relativePath":"b/../../c"}]}]})"}) {
    EXPECT_FALSE(Restore(bad)) << bad;
  }
  EXPECT_EQ(Copy(), before);
}

// The player may choose a wrong file by mistake, such as a large photo. The game must refuse it
// without hanging.
TEST_F(CopyOfAllSaves, IsRefusedWhenItIsTooLarge) {
  const std::string endless = R"({"Gold":9})" + std::string(CloudServicesData::largestText, ' ');
  EXPECT_FALSE(Restore(endless));
  EXPECT_FALSE(Restore(engine::GZip(endless)));
}

TEST_F(CopyOfAllSaves, KnowsWhenItIsEmpty) {
  for (const auto& [text, isEmpty] : std::vector<std::pair<std::string, bool>>{
           {"{}", true}, {"{\"Orbs\":5}", true}, {"{\"Gold\":1}", false}, {Copy(), false}}) {
    EXPECT_EQ(CloudServicesData::Unpack(text).IsEmpty(), isEmpty) << text;
  }
}

TEST(ExportedSaves, KeepTheirEncryptionFormat) {
  const std::string password = "player-1abcdefghijk12";
  const std::string cipher = Encryptor::EncryptBytes("hello", password);
  EXPECT_EQ(engine::ToHex(cipher), "b5e0a514cc70af809045b7543ad0a8d0");
  EXPECT_EQ(Encryptor::DecryptBytes(cipher, password), "hello");
  EXPECT_THROW(Encryptor::DecryptBytes(cipher, "player-2"), std::runtime_error);
  const std::string text = "Привіт, 🐉!";
  std::string locked = Encryptor::Encrypt(text, password);
  std::ranges::replace(locked, '+', ' ');
  EXPECT_EQ(Encryptor::Decrypt(locked, password), text);
}

}  // namespace game
