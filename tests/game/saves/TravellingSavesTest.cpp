// Tests save data that moves from one machine to another, through the cloud or as a file.
#include <sys/resource.h>

#include "engine/canvas/Label.h"
#include "engine/device/services/Services.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/Checksum.h"
#include "game/core/SavedRecords.h"
#include "game/core/Seeds.h"
#include "game/core/services/CloudServicesData.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/legacy_items/SaveUpgraders.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/saves/DataWindow.h"
#include "game/ui/saves/FileSaveManagement.h"
#include "game/ui/saves/GameServices.h"
#include "tests/OtherThreads.h"
#include "tests/PowerCut.h"
#include "tests/game/KilledHero.h"
#include "tests/game/saves/PlayedFiles.h"

namespace game {
namespace {

// Runs frames until the task is done, but at most 100,000 of 0.02 s, about 2000 s of game time, so
// a task that never ends fails the test instead of hanging it. The check is an EXPECT because
// ASSERT can't be used in a function that returns a value.
template <class T>
T Await(engine::App& app, engine::Task<T> task) {
  for (int i = 0; i < 100'000 && !task.IsDone(); ++i) app.Frame(0.02, false);
  EXPECT_TRUE(task.IsDone());
  return task.Result();
}

// A whole game as an ordinary object, so that one test can play on several machines in turn.
// GoogleTest doesn't call SetUp for an object made this way. End one machine before starting the
// next: SaveSystem and CharacterDatabase are reached through static functions, not through the
// machine.
struct PlayedMachine : RealGameTest {
  // TestBody is pure virtual in testing::Test, so without this empty override no object of this
  // type could be created.
  void TestBody() override {}

  using RealGameTest::app, RealGameTest::Bag, RealGameTest::Give, RealGameTest::player,
      RealGameTest::Run, RealGameTest::Travel;

  // Creates the item without putting it into the bag, so that the caller can choose another
  // container, such as the shared storage.
  std::shared_ptr<ItemInstance> Make(const std::string& key, int amount) {
    return ItemAssetInfo(assets.Get<ItemAsset>(key), amount).GetItemInstance();
  }
  std::filesystem::path Cloud() const { return memory.path / "cloud" / "QuillmorSavedData"; }

  // Returns everything that is saved for this hero or for all heroes together, from the settings
  // store and from the files.
  std::map<std::string, std::string> SavedFor(const std::string& id) {
    Run(0.1);
    SaveSystem::Settings().SyncToDisk();
    std::map<std::string, std::string> saved;
    // Brings a text into a comparable form: a record is parsed and written again, so differences
    // in its layout don't count. It keeps only keys that contain the hero's id, "Storage" or
    // "Shared"; settings that belong to the machine alone would differ anyway.
    auto add = [&](const std::string& key, std::string text) {
      RawJson json;
      if (ReadRecord(text, json)) text = engine::ToJson(json);
      // A number that was never saved and a saved 0 mean the same.
      for (const std::string& part : {id, std::string("Storage"), std::string("Shared")}) {
        if (key.find(part) != key.npos) saved[key] = text == "0" ? "" : text;
      }
    };
    for (const auto& [key, value] : SaveSystem::Settings().All()) {
      std::visit([&](const auto& each) { add(key, engine::ToJson(each)); }, value);
      // A string is added a second time without its JSON quotes and escapes, and this replaces the
      // entry from the line above. Only in this form can a record inside a string be parsed.
      if (const auto* text = std::get_if<std::string>(&value)) add(key, *text);
    }
    for (const auto& file : engine::FilesBelow(SaveSystem::Folder())) {
      if (file.extension() != ".qvx") continue;
      std::string text = engine::ReadFile(SaveSystem::Folder() / file).value();
      // The checksum must be taken off first, because what remains is the record that add can
      // parse.
      TakeChecksum(text);
      add(file, text);
    }
    return saved;
  }
};

}  // namespace

TEST(TravellingSaves, AreTheSameOnAnotherMachine) {
  std::map<std::string, std::string> saved;
  std::string id, copy;
  {
    // The inner block ends this machine before the second one starts. Only the hero's id, the
    // expected texts and the packed copy outlive it.
    PlayedMachine first;
    id = first.player->Id();
    first.Give("items/gear/20/torso_epic");
    first.Bag().Wallet().AddCurrency(CurrencyType::Orbs, 3);
    first.player->Levels().SetLvl(12);
    first.Travel("crypt");
    saved = first.SavedFor(id);
    copy =
        Await(first.app, CloudServicesData::Pack(Await(first.app, CloudServicesData::Populate())));
  }
  // If the filter in SavedFor matched nothing, the loop below would compare nothing and pass. This
  // makes sure that there is something to compare.
  EXPECT_GT(saved.size(), 20u);
  PlayedMachine second;
  CloudServicesData::Unpack(copy).SetCurrentData();
  const auto found = second.SavedFor(id);
  for (const auto& [key, text] : saved) {
    // Only what the first machine had saved is looked up. Additional entries on the second
    // machine, such as those of its own start, are no failure.
    ASSERT_TRUE(found.contains(key)) << key << ": " << text;
    EXPECT_EQ(found.at(key), text) << key;
  }
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), id);
}

TEST_F(KilledHero, RestoresASaveCompletelyOrNotAtAll) {
  // The changes touch each kind of data: money, equipment, a file of the hero and a file shared by
  // all heroes. A restore that stops halfway therefore differs from both the old and the new
  // state.
  CloudServicesData data = Await(app, CloudServicesData::Populate());
  CharacterData& hero = data.CharactersData.at(0);
  hero.gold += 77;
  hero.EquipmentItems.clear();
  hero.filesData.push_back({"Location_new.qvx", "{}"});
  data.sharedFilesData.push_back({"new.qvx", "{}"});
  replacesSaves = true;
  ExpectAtomic([&] {
    data.SetCurrentData();
    // The settings store is synced as part of the action, so that its writes too are among the
    // moments at which the game can be killed.
    SaveSystem::Settings().SyncToDisk();
  });
  EXPECT_GT(kills, 100);
}

// Makes all further writes of this process fail, as on a full disk.
void FillDisk() {
  // By default, SIGXFSZ ends a process that writes beyond its file size limit. When the signal is
  // ignored, the write fails with an error instead, which the game has to handle as it would on a
  // full disk.
  signal(SIGXFSZ, SIG_IGN);
  // The hard limit is 0 as well, so an ordinary process can't raise it again: don't call this in a
  // process that must write files later. Creating, renaming and deleting files still works, so a
  // save that empties or removes the old file first would be noticed.
  const rlimit nothing{0, 0};
  setrlimit(RLIMIT_FSIZE, &nothing);
}

TEST_F(KilledHero, KeepsTheOldSaveWhenTheDiskIsFull) {
  CloudServicesData data = Await(app, CloudServicesData::Populate());
  data.CharactersData.at(0).gold += 77;
  data.sharedFilesData.push_back({"new.qvx", "{}"});
  // Lets the running game finish its own saves before the snapshot, so that they aren't mistaken
  // for changes made by the restore.
  Run(0.1);
  const Texts before = Saved();
  // A negative result means that the game crashed. The disk is filled before the restore begins,
  // and the game then runs for 3 more seconds, so that later saves also meet the full disk.
  ASSERT_GE(Play([&] {
              FillDisk();
              data.SetCurrentData();
              Run(3);
            }),
            0)
      << "the game has crashed";
  EXPECT_EQ(Saved(), before);
}

// Starts the game up to its main menu, while the cloud already holds a save.
struct CloudAtStart : RealContentTest {
  void Run(double seconds) {
    // A second has 50 frames, so Run(0.02) is exactly one frame, while anything below 0.01 s is
    // rounded to none.
    for (int i = 0; i < std::lround(seconds * 50); ++i) {
      assets.FinishLoading();
      app.Frame(0.02, false);
    }
  }
  void WaitFor(const std::function<bool()>& happens) {
    // A failed ASSERT leaves only this function, not the test that called it. The test goes on
    // after a timeout, so its later checks may fail as a consequence.
    ASSERT_TRUE(engine::RunUntil(happens, [this] { Run(0.02); }));
  }
  // Returns null both while the window doesn't exist yet and while it is closed. Tests that expect
  // a question must check for null before they use it.
  DataWindow* Question() {
    auto* window = UserInterface::GetWindow<DataWindow>();
    return window && window->IsOpen() ? window : nullptr;
  }
  void Start(const std::string& copy) {
    // The copy must be in place before the program starts, because the game looks at the cloud
    // during its start. The loop below waits up to 200 frames, or 4 s, for the window to exist;
    // one more second lets it open.
    engine::WriteFile(cloud, copy);
    Program::Start(app);
    for (int i = 0; i < 200 && !UserInterface::GetWindow<DataWindow>(); ++i) Run(0.02);
    Run(1);
  }
  // Starts the game with a hero on this machine. The save in the cloud counts as an older one from
  // the same machine, so the game replaces it without asking.
  void StartWithHero() {
    // The program hasn't started yet, so the folder must be set by hand before the hero and the
    // settings are written.
    SaveSystem::SetFolder(memory.path);
    CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    SaveSystem::Settings().SetInt("DataWasLoaded", 1);
    // This hash is what makes the game accept the cloud's content as its own. Without it, the game
    // would ask first, as IsNeverReplacedWithoutAsking shows.
    SaveSystem::Settings().SetString("KnownCloudCopy", GenerateHash(ada, ""));
    Start(ada);
    WaitForSave();
  }
  void WaitForSave() {
    WaitFor([] { return SaveSystem::Settings().Has("LastSavedOnCloud"); });
    // The key is removed so that the next call waits for a new save. Otherwise it would return at
    // once because of the previous one.
    SaveSystem::Settings().Delete("LastSavedOnCloud");
  }
  // Tests can set the returned function. It is called whenever the game writes a save to the cloud.
  std::function<void()>& DuringCommits() {
    struct Cloud : engine::LocalGameServices {
      using LocalGameServices::LocalGameServices;
      engine::Task<> CommitSavedGame(std::string data) override {
        // This runs before the data is written, so a test can change the game in the middle of a
        // save, or throw to make the save fail with the cloud untouched. An empty std::function
        // throws when called, so set one before the next save and use [] {} to switch it off.
        happens();
        return LocalGameServices::CommitSavedGame(std::move(data));
      }
      std::function<void()> happens;
    };
    auto games = std::make_unique<Cloud>(app.world, cloud.parent_path());
    // The reference is taken before the service is moved. It stays valid because only the pointer
    // moves, not the object, and it ends when another service takes its place.
    auto& happens = games->happens;
    app.world.Get<engine::Services>().games = std::move(games);
    return happens;
  }
  const std::string ada =
      R"({"CharactersData":[{"Name":"ada","name":"Ada","Class":"Mage","Lvl":37,"gameTime":4000}]})";
  const std::filesystem::path cloud = memory.path / "cloud" / "QuillmorSavedData";
};

TEST_F(CloudAtStart, IsOfferedToANewMachine) {
  Start(ada);
  ASSERT_TRUE(Question());
  // The player presses Escape. The question must stay open, because it needs an answer.
  Question()->Close();
  ASSERT_TRUE(Question());
  // The question must show the hero's time played. Otherwise two saves with a mage of the same
  // level would look the same.
  const auto& question = *Question()->Object().Find("Window/Question")->Get<engine::Label>();
  // The 4000 seconds in the save are 1 hour, 6 minutes and 40 seconds. A no-break space keeps the
  // name and the time on one line.
  EXPECT_THAT(question.Text(), testing::HasSubstr("Ada\u00a01:06:40"));
  Question()->DataAccepted();
  Run(2);
  EXPECT_EQ(CharacterDatabase::CurrentCharName(), "Ada");
  EXPECT_EQ(CharacterDatabase::CurrentCharLvl(), 37);
  EXPECT_EQ(SaveSystem::Settings().GetInt("DataWasLoaded"), 1);
  EXPECT_FALSE(Question());
}

TEST_F(CloudAtStart, IsNeverReplacedWithoutAsking) {
  // The same start as StartWithHero, but without the hash of the cloud's content, so that the save
  // there counts as another machine's.
  SaveSystem::SetFolder(memory.path);
  CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
  SaveSystem::Settings().SetInt("DataWasLoaded", 1);
  Start(ada);
  ASSERT_TRUE(Question());
  EXPECT_EQ(engine::ReadFile(cloud), ada);
  GameServices& services = *GameServices::Instance();
  struct Listener : engine::Tracked {
    int found = 0, saved = 0;
    void OnFound() { ++found; }
    void OnSaved() { ++saved; }
  } listener;
  services.OtherCopyFoundEvent.Add(&listener, &Listener::OnFound);
  services.SavedEvent.Add(&listener, &Listener::OnSaved);
  // An ordinary save must only report the other copy and leave it alone. Replacing it takes the
  // separate call of SaveOverOtherCopy below.
  services.Save();
  Run(1);
  EXPECT_EQ(listener.found, 1);
  EXPECT_EQ(engine::ReadFile(cloud), ada);
  services.SaveOverOtherCopy();
  WaitFor([&] { return listener.saved > 0; });
  EXPECT_EQ(CloudServicesData::Unpack(*engine::ReadFile(cloud)).CharactersData.at(0).name, "Ivo");
}

TEST_F(CloudAtStart, GetsTheNextSaveAndTheScores) {
  SaveSystem::SetFolder(memory.path);
  // The best score belongs to the second hero, who is neither the last one created nor the one
  // selected at the end. Sending only the selected hero's score would give 450 instead of 980.
  for (float score : {120.0f, 980.0f, 450.0f}) {
    const std::string id = CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    CharacterDatabase::SelectChar(id);
    CharacterDatabase::SetLvl(id, 30);
    CharacterDatabase::SetGearScore(score, id);
  }
  SaveSystem::Settings().SetInt("DataWasLoaded", 1);
  SaveSystem::Settings().SetString("KnownCloudCopy", GenerateHash(ada, ""));
  Start(ada);
  WaitFor([&] { return engine::ReadFile(cloud) != ada; });
  // The wait above ends as soon as the save itself has changed, so the scores get a little more
  // time to be written.
  Run(0.1);
  EXPECT_EQ(CloudServicesData::Unpack(*engine::ReadFile(cloud)).CharactersData.size(), 3u);
  EXPECT_EQ(engine::ReadFile(cloud.parent_path() / "scores.txt"),
            "{\n  \"gear score\": 980,\n  \"level\": 30\n}");

  // The leaderboard shows the best values of all heroes, even of deleted heroes and of those that
  // aren't selected.
  const auto heroes = CharacterDatabase::CharacterIds();
  CharacterDatabase::DeleteChar(heroes[1]);
  CharacterDatabase::SetLvl(heroes[0], 41);
  GameServices::Instance()->OpenLeaderBoard();
  std::string shown;
  for (auto* window : app.world.scene.FindAll<PopupWindow>()) {
    for (auto* each : window->Object().GetAllInChildren<engine::Label>(false))
      shown += each->Text();
  }
  // The line break after the number rules out a longer one, such as 9800. The score must still be
  // there although its hero has been deleted.
  EXPECT_THAT(shown, testing::HasSubstr(": 980\n"));
  EXPECT_THAT(shown, testing::HasSubstr(": 41"));
}

// A power cut may leave any part of the last changes on the disk. Afterwards, the machine must
// still recognise the save in the cloud as its own.
TEST_F(CloudAtStart, IsRecognisedAfterAPowerCut) {
  StartWithHero();
  // Everything up to here must be firmly on the disk before the recording starts, so that the cut
  // can only affect the save that follows.
  SaveSystem::Settings().SyncToDisk();
  engine::Disk disk(memory.path);
  const std::string before = engine::ReadFile(cloud).value();
  CharacterDatabase::SetLvl(CharacterDatabase::CharacterIds().front(), 7);
  GameServices::Instance()->Save();
  WaitForSave();
  Run(0.1);
  disk.Cut();
  std::set<std::string> copies;
  for (const auto& left : disk.Left()) {
    const auto copy = left.find(cloud.lexically_relative(memory.path));
    ASSERT_TRUE(copy != left.end() && !copy->second.empty());
    copies.insert(copy->second);
    engine::TempFolder next;
    engine::Disk::Write(left, next.path);
    // Whichever copy the cut leaves in the cloud, its hash must be in the settings left beside it.
    // So the new hash has to reach the disk before the new copy does, and the old hash must stay
    // until the old copy is replaced.
    ASSERT_THAT(engine::KeyValueStore(next.path / "settings").GetString("KnownCloudCopies"),
                testing::HasSubstr(GenerateHash(copy->second, "")));
  }
  // Both copies must occur among the possible states. Otherwise the cut would have missed the
  // moment of replacement, and the loop would have proved little.
  EXPECT_THAT(copies, testing::UnorderedElementsAre(before, engine::ReadFile(cloud).value()));
}

// Saving to the cloud can take seconds. If the player restores other heroes meanwhile, the cloud
// must still get the old heroes, and must not lose them with the next save.
TEST_F(CloudAtStart, KeepsTheOldHeroesWhileOthersAreRestored) {
  StartWithHero();
  const std::string before = engine::ReadFile(cloud).value();
  CloudServicesData others = CloudServicesData::Unpack(before);
  others.CharactersData.at(0).name = "Ada";
  CharacterDatabase::SetLvl(CharacterDatabase::CharacterIds().front(), 7);
  auto& duringCommits = DuringCommits();
  // The restore happens after the save has been packed for the cloud but before it is written. The
  // heroes in the game and those in the cloud then differ.
  duringCommits = [&others] { RestoreSaves(others); };
  GameServices::Instance()->Save();
  WaitFor([&] { return engine::ReadFile(cloud) != before; });
  engine::WaitForThreads();
  Run(1);
  // Without this, the next save would restore the other heroes once more.
  duringCommits = [] {};
  GameServices::Instance()->Save();
  WaitFor([] { return GameServices::Instance()->Trouble() == "CloudHoldsOthers"; });
  const auto copy = CloudServicesData::Unpack(*engine::ReadFile(cloud));
  // The cloud must hold the hero as he was when the first save began, with level 7, and the
  // refused second save must not have replaced him with Ada.
  EXPECT_EQ(copy.CharactersData.at(0).name, "Ivo");
  EXPECT_EQ(copy.CharactersData.at(0).Lvl, 7);
}

TEST_F(CloudAtStart, IsRecognisedAfterManyFailedSaves) {
  StartWithHero();
  int failures = 0;
  std::set<std::size_t> sizes;
  auto& duringCommits = DuringCommits();
  duringCommits = [&failures] {
    ++failures;
    throw std::runtime_error("no room");
  };
  for (int level = 2; level <= 5; ++level) {
    CharacterDatabase::SetLvl(CharacterDatabase::CharacterIds().front(), level);
    GameServices::Instance()->Save();
    // Levels 2 to 5 give failures 1 to 4, so each round waits for exactly its own failed save.
    WaitFor([&] { return failures == level - 1; });
    sizes.insert(LoadListPrefs<PrefData<int>>("KnownCloudCopies").size());
  }
  // The list of known copies must have the same length after each failure. If each one left a hash
  // behind, the four rounds would give four different sizes.
  EXPECT_EQ(sizes.size(), 1u);
  duringCommits = [] {};
  GameServices::Instance()->Save();
  WaitForSave();
}

// A cloud service may keep older versions of a file. So a player can bring back an earlier save,
// which still contains a hero who was lost later. The game must not replace that save without
// asking.
TEST_F(CloudAtStart, IsNotReplacedWhenItIsAnEarlierOne) {
  StartWithHero();
  // The game knew this very copy at its start, but has replaced it since. A hash must therefore
  // stop counting as known once a newer save has succeeded.
  engine::WriteFile(cloud, ada);
  GameServices::Instance()->Save();
  WaitFor([] { return GameServices::Instance()->Trouble() == "CloudHoldsOthers"; });
  EXPECT_EQ(engine::ReadFile(cloud), ada);
}

TEST_F(CloudAtStart, ReportsThatItIsDamaged) {
  Start("no copy at all");
  EXPECT_FALSE(Question());
  struct Listener : engine::Tracked {
    std::string heard;
    void OnError(const std::string& text) { heard = text; }
  } listener;
  GameServices::Instance()->ErrorEvent.Add(&listener, &Listener::OnError);
  GameServices::Instance()->Load();
  Run(1);
  EXPECT_TRUE(listener.heard.starts_with("Error: ")) << listener.heard;
  EXPECT_EQ(SaveSystem::Settings().GetInt("DataWasLoaded"), 0);
}

// A failed export shows a message. A player who cancels an export needs none.
TEST_F(CloudAtStart, ReportsFailedExportsButNotCancelledOnes) {
  int exported = 0;
  struct Dialog : engine::FileDialogs {
    // The counter is a reference to a variable of the test, because each round replaces the dialog
    // and destroys the previous one.
    Dialog(bool ownFails, int& ownCount) : fails(ownFails), count(ownCount) {}
    Choice Export(std::filesystem::path) override {
      ++count;
      if (fails) throw std::runtime_error("no room");
      return Choice::Done(std::nullopt);
    }
    Choice Pick() override { return Choice::Done(std::nullopt); }
    Choice PickFolder() override { return Choice::Done(std::nullopt); }
    bool fails;
    int& count;
  };
  Start(ada);
  Question()->DataDeclined();
  Run(1);
  auto& popup =
      *app.world.scene.FindFirst<UserInterface>()->Object().Find("Popup")->Get<PopupWindow>();
  // The cancelled export comes first, since the popup of a failed one would still be open in the
  // next round. The expected count is 1 and then 2, as false and true add 0 and 1.
  for (const bool fails : {false, true}) {
    app.world.Get<engine::Services>().files = std::make_unique<Dialog>(fails, exported);
    app.world.scene.FindFirst<FileSaveManagement>(true)->TrySaveDataToFile();
    WaitFor([&] { return exported == 1 + fails; });
    Run(0.5);
    EXPECT_EQ(popup.IsOpen(), fails);
  }
}

TEST(TravellingSaves, GoThroughTheCloudAndThroughAFile) {
  engine::TempFolder pocket;
  const std::filesystem::path file = pocket.path / "heroes";
  // Installs the dialogs for this machine and goes back to the menu. The returned object belongs
  // to that menu, so call this again after a game has been played instead of keeping the
  // reference.
  auto leave = [&file](PlayedMachine& machine) -> FileSaveManagement& {
    machine.app.world.Get<engine::Services>().files = std::make_unique<PlayedFiles>(file);
    SceneLoader::Instance()->LoadMenu();
    machine.Run(3);
    return *machine.app.world.scene.FindFirst<FileSaveManagement>(true);
  };
  auto waitFor = [](PlayedMachine& machine, const std::function<bool()>& happens) {
    for (int i = 0; i < 5000 && !happens(); ++i) machine.Run(0.02);
    ASSERT_TRUE(happens());
  };
  auto accept = [&waitFor](PlayedMachine& machine) {
    auto question = [] { return UserInterface::GetWindow<DataWindow>(); };
    waitFor(machine, [&] { return question() && question()->IsOpen(); });
    question()->DataAccepted();
    machine.Run(2);
  };
  std::string id, cloud;
  {
    PlayedMachine first;
    id = first.player->Id();
    first.Give("items/gear/20/torso_epic");
    auto& chest = PlayerItems::Of(*first.player).SharedStorage();
    chest.ForceAddItem(first.Make("items/food/apple", 7));
    first.Run(0.1);
    leave(first);
    GameServices::Instance()->Save();
    waitFor(first, [&] { return exists(first.Cloud()); });
    // Each machine has a cloud folder of its own, so the test carries the content over as text.
    cloud = engine::ReadFile(first.Cloud()).value();
  }
  std::map<std::string, std::string> saved;
  {
    PlayedMachine second;
    // If both machines had made a hero with the same id, the checks below couldn't tell whether
    // the first hero had arrived.
    ASSERT_NE(second.player->Id(), id);
    leave(second);
    engine::WriteFile(second.Cloud(), cloud);
    GameServices::Instance()->Load();
    accept(second);
    SceneLoader::Instance()->LoadGame();
    waitFor(second, [] { return Player::Current() != nullptr; });
    second.Run(1);
    ASSERT_EQ(Player::Current()->Id(), id);
    // Changes the hero after the journey through the cloud, so that the third machine can only
    // match if it gets its data from the file.
    PlayerItems::Of(*Player::Current()).Wallet().AddCurrency(CurrencyType::Gold, 1234);
    auto& files = leave(second);
    // Read after the return to the menu, when the hero no longer plays, and before the export, so
    // that both see the same state. PlayedFiles can't overwrite an existing file, so the pocket
    // takes only one export.
    saved = second.SavedFor(id);
    files.TrySaveDataToFile();
    waitFor(second, [&file] { return exists(file); });
  }
  PlayedMachine third;
  leave(third).TryLoadDataFromFile();
  accept(third);
  EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{id});
  auto found = third.SavedFor(id);
  EXPECT_GT(saved.size(), 20u);
  // A key that is absent here gives an empty text, which equals a saved 0. So a zero that didn't
  // travel is no failure, but any other lost value is.
  for (const auto& [key, text] : saved) EXPECT_EQ(found[key], text) << key;
}

struct SavesOfOlderGames : RealGameTest {};

TEST_F(SavesOfOlderGames, GiveSharedMoneyToTheFirstHeroThatPlays) {
  auto& upgrader = app.world.scene.Create("upgrader").Add<CurrencyUpgrader>();
  const int gold = Bag().Wallet().GetCurrency(CurrencyType::Gold);
  SaveSystem::SaveCurrency(CurrencyType::Gold, 1500, "");
  // The first call must move the 1500 gold into the hero's wallet and leave 0 where it was. The
  // second must then find nothing; otherwise the hero would end up with 3000 more.
  upgrader.TryUpgrade(*player);
  upgrader.TryUpgrade(*player);
  EXPECT_EQ(Bag().Wallet().GetCurrency(CurrencyType::Gold), gold + 1500);
  EXPECT_EQ(SaveSystem::LoadCurrency(CurrencyType::Gold, ""), 0);
}

}  // namespace game
