// Tests a player with two machines that share one save in the cloud. No hero may disappear without
// the player's consent.
#include <algorithm>
#include <set>

#include "engine/device/services/Services.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SavedRecords.h"
#include "game/core/services/CloudServicesData.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/saves/CloudSaveSettings.h"
#include "game/ui/saves/DataWindow.h"
#include "game/ui/saves/FileSaveManagement.h"
#include "game/ui/saves/GameServices.h"
#include "tests/FullDisk.h"
#include "tests/OtherThreads.h"
#include "tests/game/RealContent.h"
#include "tests/game/saves/PlayedFiles.h"

namespace game {
namespace {

// One of the two machines. Its game runs while this object exists.
class Machine : public engine::Tracked {
 public:
  Machine(const std::filesystem::path& data, const std::filesystem::path& cloud)
      : app(HeadlessGame(data)) {
    SaveSystem::SetFolder(data);
    SaveSystem::Settings().SetString(engine::LocalGameServices::folderKey, cloud.string());
  }
  ~Machine() { app.End(); }

  // Starts the game, and waits until it has saved to the cloud or reports why it can't.
  void Start() {
    Program::Start(app);
    while (!GameServices::Instance()) Run(0.02);
    GameServices& services = *GameServices::Instance();
    services.SavedEvent.Add(this, &Machine::End);
    services.LoadedEvent.Add(this, &Machine::End);
    services.OtherCopyFoundEvent.Add(this, &Machine::End);
    services.ErrorEvent.Add(this, &Machine::Fail);
    WaitFor([&] { return Find<DataWindow>() && (hasEnded || !services.Trouble().empty()); });
  }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) {
      app.world.Get<engine::Assets>().FinishLoading();
      app.Frame(0.02, false);
    }
  }

  bool IsAsked() { return Find<DataWindow>()->IsOpen(); }
  void Answer(bool restores) {
    ASSERT_TRUE(IsAsked());
    restores ? Find<DataWindow>()->DataAccepted() : Find<DataWindow>()->DataDeclined();
    Run(restores ? 2 : 0.1);  // restoring loads the menu anew
  }
  void Load() {
    hasEnded = false;
    GameServices::Instance()->Load();
    WaitFor([this] { return hasEnded; });
  }
  void Save() {
    auto& window = *Find<CloudSaveSettings>();
    if (!window.IsOpen()) window.Open();
    hasEnded = false;
    window.Save();
    WaitFor([this] { return hasEnded; });
  }
  // Answers the question whether to replace the save of the other machine in the cloud.
  void AnswerAboutOther(bool replaces) {
    auto& question =
        *Find<CloudSaveSettings>()->Object().Parent()->Find("Popup")->Get<PopupWindow>();
    ASSERT_TRUE(question.IsOpen());
    hasEnded = false;
    replaces ? question.Click() : question.Close();
    if (replaces) WaitFor([this] { return hasEnded; });
  }
  void Export(const std::filesystem::path& file) {
    Files(file).TrySaveDataToFile();
    WaitFor([&file] { return exists(file); });
  }
  void Import(const std::filesystem::path& file) {
    Files(file).TryLoadDataFromFile();
    WaitFor([this] { return IsAsked(); });
  }

 private:
  template <class T>
  static T* Find() {
    return UserInterface::GetWindow<T>();
  }
  FileSaveManagement& Files(const std::filesystem::path& file) {
    app.world.Get<engine::Services>().files = std::make_unique<PlayedFiles>(file);
    return *app.world.scene.FindFirst<FileSaveManagement>(true);
  }
  void End() { hasEnded = true; }
  void Fail(const std::string&) { hasEnded = true; }
  void WaitFor(const std::function<bool()>& happens) {
    ASSERT_TRUE(engine::RunUntil(happens, [this] { Run(0.02); }));
    Run(0.1);
  }

  engine::App app;
  bool hasEnded = false;
};

using Names = std::set<std::string>;

class TwoMachines : public testing::Test {
 protected:
  // Creates a hero on the first machine, saves the hero to the cloud, and ends the game. Returns
  // the hero's id.
  std::string SaveHero(const char* name) {
    Machine first(folders[0].path, cloud.path);
    const std::string id = CharacterDatabase::CreateChar(Class::Rogue, name);
    first.Start();
    first.Save();
    return id;
  }
  // Saves a text for a hero named Olga, on the first machine and in the cloud. Returns the key of
  // the text.
  std::string SaveThings() {
    const std::string key = CharacterKey(SaveHero("Olga"), "Things");
    Machine first(folders[0].path, cloud.path);
    first.Start();
    SaveSystem::SaveText(key, "{}");
    first.Save();
    return key;
  }
  // Returns the names of all heroes on the machine whose game is running.
  static Names Here() {
    Names names;
    for (const std::string& id : CharacterDatabase::CharacterIds()) {
      const bool isNewer = CharacterDatabase::GetVersion(id) > CharacterDatabase::newestVersion;
      names.insert((isNewer ? "newer " : "") + CharacterDatabase::GetName(id));
    }
    return names;
  }
  Names InCloud() const {
    Names names;
    const auto copy = engine::ReadFile(inCloud);
    if (!copy) return names;
    for (const auto& each : CloudServicesData::Unpack(*copy).CharactersData) {
      names.insert((each.IsPlayable() ? "" : "newer ") + each.name);
    }
    return names;
  }
  // Returns the problem with the cloud that the menu shows.
  static std::string Trouble() { return GameServices::Instance()->Trouble(); }

  engine::TempFolder folders[2], cloud;
  const std::filesystem::path inCloud = cloud.path / "QuillmorSavedData";
};

constexpr std::uintmax_t tooLarge = engine::GameServices::largestSavedGame + 1;

enum class Copy { Sound, Newer, Damaged, TooLarge };

// One case of the test below: what the player does on the second machine. That machine has the hero
// Ivo. The cloud and a file have the hero Olga, who comes from the first machine.
struct Choice {
  const char* name;
  Copy copy;
  std::function<void(Machine&, const std::filesystem::path& file)> make;
  // The heroes that must be on the second machine and in the cloud afterwards.
  Names here, inCloud;
};

void KeepAll(Machine& second, const std::filesystem::path& file) {
  second.Answer(false);
  second.Save();
  second.AnswerAboutOther(false);
  second.Load();
  second.Answer(false);
  second.Import(file);
  second.Answer(false);
}
void Restore(Machine& second, const std::filesystem::path&) { second.Answer(true); }
void RestoreLater(Machine& second, const std::filesystem::path&) {
  second.Answer(false);
  second.Load();
  second.Answer(true);
}
void Replace(Machine& second, const std::filesystem::path&) {
  second.Answer(false);
  second.Save();
  second.AnswerAboutOther(true);
}
// First replaces the save in the cloud by the heroes of this machine. Then replaces the heroes of
// this machine by those in the file.
void RestoreFromFile(Machine& second, const std::filesystem::path& file) {
  Replace(second, file);
  second.Import(file);
  second.Answer(true);
}
void LeaveDamaged(Machine& second, const std::filesystem::path&) {
  second.Save();
  second.AnswerAboutOther(false);
}
void ReplaceDamaged(Machine& second, const std::filesystem::path&) {
  second.Save();
  second.AnswerAboutOther(true);
}

const Choice choices[] = {
    {"KeepAll", Copy::Sound, KeepAll, {"Ivo"}, {"Olga"}},
    {"Restore", Copy::Sound, Restore, {"Olga"}, {"Olga"}},
    {"RestoreLater", Copy::Sound, RestoreLater, {"Olga"}, {"Olga"}},
    {"Replace", Copy::Sound, Replace, {"Ivo"}, {"Ivo"}},
    {"RestoreFromFile", Copy::Sound, RestoreFromFile, {"Olga"}, {"Ivo"}},
    {"KeepAllDespiteNewer", Copy::Newer, KeepAll, {"Ivo"}, {"newer Olga"}},
    {"RestoreNewer", Copy::Newer, Restore, {"Olga"}, {"newer Olga"}},
    {"LeaveDamaged", Copy::Damaged, LeaveDamaged, {"Ivo"}, {"Ivo"}},
    {"ReplaceDamaged", Copy::Damaged, ReplaceDamaged, {"Ivo"}, {"Ivo"}},
    {"ReplaceWhatCannotBeRead", Copy::TooLarge, ReplaceDamaged, {"Ivo"}, {"Ivo"}},
};

class TwoMachinesAfter : public TwoMachines, public testing::WithParamInterface<Choice> {};

}  // namespace

// After the player's choice, each machine is started three times. The player doesn't answer any
// further questions. No hero may disappear.
TEST_P(TwoMachinesAfter, LoseNoHero) {
  const Choice& choice = GetParam();
  const auto file = cloud.path / "heroes";
  Names ofFirst;
  {
    Machine first(folders[0].path, cloud.path);
    const std::string id = CharacterDatabase::CreateChar(Class::Rogue, "Olga");
    if (choice.copy == Copy::Newer) {
      SaveSystem::Settings().SetInt("Version" + id, CharacterDatabase::newestVersion + 1);
    }
    ofFirst = Here();
    first.Start();
    first.Save();
    first.Export(file);
  }
  if (choice.copy == Copy::Damaged) std::filesystem::resize_file(inCloud, 300);
  if (choice.copy == Copy::TooLarge) std::filesystem::resize_file(inCloud, tooLarge);
  {
    Machine second(folders[1].path, cloud.path);
    CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    second.Start();
    choice.make(second, file);
  }
  for (int start = 0; start < 6; ++start) {
    SCOPED_TRACE(start);
    const bool isSecond = start % 2 == 1;
    Machine either(folders[isSecond].path, cloud.path);
    either.Start();
    EXPECT_EQ(Here(), isSecond ? choice.here : ofFirst);
    if (Trouble() == "CloudCopyDamaged") continue;
    EXPECT_EQ(InCloud(), choice.inCloud);
    EXPECT_EQ(Trouble(), InCloud() == Here() ? "" : "CloudHoldsOthers");
  }
}

INSTANTIATE_TEST_SUITE_P(Choice, TwoMachinesAfter, testing::ValuesIn(choices),
                         [](const auto& each) { return each.param.name; });

TEST_F(TwoMachines, AskAgainOnceTheCloudSaveHasChanged) {
  SaveHero("Olga");
  for (const bool hasChanged : {false, true}) {
    if (hasChanged) SaveHero("Ada");
    Machine second(folders[1].path, cloud.path);
    if (!hasChanged) CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    second.Start();
    second.Answer(false);
  }
  EXPECT_EQ(InCloud(), (Names{"Ada", "Olga"}));
}

// The save in the cloud also contains random seeds. Those that the game hasn't used yet are drawn
// anew at each start. This difference alone must not cause another save to the cloud.
TEST_F(TwoMachines, DontChangeTheCloudSaveByStarting) {
  SaveHero("Olga");
  std::vector<PrefData<int>> drawn;
  {
    Machine first(folders[0].path, cloud.path);
    drawn = LoadListPrefs<PrefData<int>>("SeedsInCloud");
    ASSERT_FALSE(drawn.empty());
    for (PrefData<int>& seed : drawn) seed.value ^= 1;  // other seeds, as from an earlier start
    SaveListPrefs("SeedsInCloud", drawn);
    first.Start();
  }
  const auto copy = CloudServicesData::Unpack(engine::ReadFile(inCloud).value());
  EXPECT_EQ(engine::ToJson(copy.seedsData), engine::ToJson(drawn));
}

// The disk has lost a hero, because the save files and their backups are damaged. Only the cloud
// still has the hero, so the game must offer to restore the save from there.
TEST_F(TwoMachines, OfferHeroesThatTheDiskHasLost) {
  SaveHero("Olga");
  for (const auto& file : engine::FilesBelow(folders[0].path)) {
    std::string text = engine::ReadFile(folders[0].path / file).value();
    for (const std::string word : {"Objects", "Rogue"}) {
      for (auto at = text.find(word); at != text.npos; at = text.find(word, at + 1)) text[at] ^= 1;
    }
    engine::WriteFile(folders[0].path / file, text);
  }
  for (int start = 0; start < 3; ++start) {
    Machine first(folders[0].path, cloud.path);
    if (start == 1) CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    EXPECT_EQ(Here(), start == 0 ? Names{} : Names{"Ivo"});
    first.Start();
    EXPECT_TRUE(first.IsAsked());
    EXPECT_EQ(InCloud(), Names{"Olga"});
  }
}

// The parameter of these tests is the size to which they cut a file: 1 byte stands for a damaged
// file, and 0 for one that a power cut has emptied. `refused` stands for a file that the disk can't
// read.
constexpr std::uintmax_t refused = UINTMAX_MAX;
struct DamagedMachine : TwoMachines, testing::WithParamInterface<std::uintmax_t> {};
INSTANTIATE_TEST_SUITE_P(All, DamagedMachine, testing::Values(1, 0, refused));

TEST_P(DamagedMachine, OffersTheCloudSaveWhenItsDiskHasLostFiles) {
  const std::string key = SaveThings();
  const auto copy = engine::ReadFile(inCloud);
  const auto file = folders[0].path / (key + ".qvx");
  const auto cut = [](const auto& path) {
    if (GetParam() != refused) return std::filesystem::resize_file(path, GetParam());
    std::filesystem::remove(path);
    std::filesystem::create_symlink("/proc/self/mem", path);  // exists, but can't be read
  };
  cut(file);
  for (int start = 0; start < 4; ++start) {
    Machine first(folders[0].path, cloud.path);
    if (start == 1) {
      cut(file);
      cut(engine::BackupOf(file));
    }
    first.Start();
    EXPECT_EQ(Trouble(), start == 0 ? "" : "CloudHoldsOthers") << start;
    EXPECT_EQ(first.IsAsked(), start == 2) << start;
    if (first.IsAsked()) first.Answer(false);
    EXPECT_TRUE(engine::ReadFile(inCloud) == copy) << start;
  }
}

// The disk has lost two files. Once the player has agreed to replace the save in the cloud, the
// game must not ask again about the second file.
TEST_F(TwoMachines, AskOnlyOnceAboutLostFiles) {
  const std::string id = CharacterKey(SaveHero("Olga"), "");
  const std::string keys[] = {id + "Deeds", id + "Things"};
  {
    Machine first(folders[0].path, cloud.path);
    first.Start();
    for (const std::string& key : keys) SaveSystem::SaveText(key, "{}");
    // This list takes long to read. So the texts before and after it are read in different frames.
    SaveList(id + "Many", std::vector(500'000, 1));
    first.Save();
  }
  for (const std::string& key : keys) {
    const auto file = folders[0].path / (key + ".qvx");
    for (const auto& each : {file, engine::BackupOf(file)}) std::filesystem::resize_file(each, 0);
  }
  for (int start = 0; start < 5; ++start) {
    SCOPED_TRACE(start);
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_EQ(first.IsAsked(), start == 1);
    if (!first.IsAsked()) continue;
    first.Answer(false);
    first.Save();
    first.AnswerAboutOther(true);
  }
}

// The machine loses a file while the cloud can't be reached, and then saves a new text in its
// place. When the cloud is back, its save has the old text, so the game must ask before it replaces
// that save.
TEST_F(TwoMachines, KeepTheCloudSaveOfFilesThatWereLostWhileOffline) {
  const std::string key = SaveThings();
  const auto copy = engine::ReadFile(inCloud);
  const auto file = folders[0].path / (key + ".qvx");
  for (const auto& each : {file, engine::BackupOf(file)}) std::filesystem::resize_file(each, 0);
  const auto away = cloud.path.string() + ".away";
  std::filesystem::rename(cloud.path, away);
  {
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_FALSE(SaveSystem::LoadText(key, [](const std::string&) { return true; }));
    first.Run(0.1);
    SaveSystem::SaveText(key, "[]");
  }
  std::filesystem::rename(away, cloud.path);
  Machine first(folders[0].path, cloud.path);
  first.Start();
  EXPECT_TRUE(first.IsAsked());
  EXPECT_TRUE(engine::ReadFile(inCloud) == copy);
}

// A save in the cloud looks damaged while it is still being uploaded. So the game replaces it only
// if it still looks damaged at the next start.
TEST_F(TwoMachines, ReplaceACloudSaveThatStaysDamaged) {
  SaveHero("Olga");
  const std::string half = engine::ReadFile(inCloud)->substr(0, 300);
  engine::WriteFile(inCloud, half);
  {
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_FALSE(first.IsAsked());
    EXPECT_EQ(Trouble(), "CloudCopyDamaged");
    EXPECT_EQ(engine::ReadFile(inCloud), half);
  }
  Machine first(folders[0].path, cloud.path);
  first.Start();
  EXPECT_EQ(InCloud(), Names{"Olga"});
  EXPECT_EQ(Trouble(), "");
  bool isAside = false;
  for (const auto& file : engine::FilesBelow(cloud.path)) {
    isAside |= engine::ReadFile(cloud.path / file) == half;
  }
  EXPECT_TRUE(isAside);
}

// At one start, the save in the cloud looks damaged. At the next start it is whole again. The game
// must then recognise it as its own, or as the one that the player has declined to restore.
TEST_F(TwoMachines, RecogniseACloudSaveThatLookedDamagedForAWhile) {
  SaveHero("Olga");
  for (const bool isOurs : {true, false}) {
    SCOPED_TRACE(isOurs);
    const auto& folder = folders[isOurs ? 0 : 1].path;
    if (!isOurs) {
      Machine second(folder, cloud.path);
      CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
      second.Start();
      second.Answer(false);
    }
    const std::string whole = *engine::ReadFile(inCloud);
    for (const bool isWhole : {false, true}) {
      engine::WriteFile(inCloud, whole.substr(0, isWhole ? whole.npos : 300));
      Machine either(folder, cloud.path);
      either.Start();
      EXPECT_FALSE(either.IsAsked());
      EXPECT_EQ(Trouble(), !isWhole ? "CloudCopyDamaged" : isOurs ? "" : "CloudHoldsOthers");
    }
  }
}

// The game can't read a save that is too large, so it doesn't know which heroes would be lost. It
// may replace such a save only after moving it to another file.
TEST_F(TwoMachines, MoveACloudSaveAsideBeforeReplacingItUnread) {
  SaveHero("Olga");
  std::filesystem::resize_file(inCloud, tooLarge);
  Machine first(folders[0].path, cloud.path);
  first.Start();
  first.Save();
  {
    engine::FullDisk full(tooLarge / 2);
    first.AnswerAboutOther(true);
  }
  EXPECT_EQ(file_size(inCloud), tooLarge);
  EXPECT_EQ(engine::FilesBelow(cloud.path).size(), 1u);

  first.Save();
  first.AnswerAboutOther(true);
  EXPECT_EQ(InCloud(), Names{"Olga"});
  EXPECT_EQ(Trouble(), "");
  EXPECT_TRUE(std::ranges::any_of(engine::FilesBelow(cloud.path), [this](const auto& file) {
    return file_size(cloud.path / file) == tooLarge;
  }));
}

// While the window fades out, its buttons can still be tapped, but must have no effect.
TEST_F(TwoMachines, IgnoreTapsWhileTheWindowFadesOut) {
  Machine first(folders[0].path, cloud.path);
  CharacterDatabase::CreateChar(Class::Rogue, "Olga");
  first.Start();
  auto& window = *UserInterface::GetWindow<CloudSaveSettings>();
  const auto& wait = *window.Object().Parent()->Find("Wait");
  for (const auto tap : {&CloudSaveSettings::Save, &CloudSaveSettings::Load}) {
    window.Open();
    first.Run(0.5);
    window.Close();
    first.Run(0.06);
    (window.*tap)();
    first.Run(1);
    EXPECT_FALSE(wait.IsActive());
  }
}

// The save files are on a removable disk. The player pulls it out just before the game writes its
// save to the cloud. Somebody may go on playing with that disk on another machine, so the game must
// not save the heroes that it still has in memory.
TEST_F(TwoMachines, SaveNothingOnceTheDiskIsGone) {
  struct Hand : engine::Tracked {
    std::filesystem::path disk, away;
    void PullOut(const std::string& progress) {
      if (progress == "Data was compressed") rename(disk, away);
    }
  } hand;
  SaveHero("Olga");
  hand.disk = folders[0].path;
  hand.away = hand.disk.string() + ".away";
  {
    Machine first(hand.disk, cloud.path);
    first.Start();
    CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
    GameServices::Instance()->ProgressEvent.Add(&hand, &Hand::PullOut);
    first.Save();
    EXPECT_EQ(InCloud(), Names{"Olga"});
  }
  rename(hand.away, hand.disk);
  Machine first(hand.disk, cloud.path);
  first.Start();
  EXPECT_FALSE(first.IsAsked());
}

TEST_F(TwoMachines, ReportThatTheCloudCantBeReached) {
  SaveHero("Olga");
  std::filesystem::remove_all(cloud.path);
  Machine first(folders[0].path, cloud.path);
  first.Start();
  EXPECT_EQ(Trouble(), "CloudNotReached");
  EXPECT_FALSE(exists(cloud.path));
  // When the cloud can be reached again, the player can save by hand.
  std::filesystem::create_directory(cloud.path);
  first.Save();
  EXPECT_EQ(Trouble(), "");
  EXPECT_EQ(InCloud(), Names{"Olga"});
}

// The player agrees to replace the save in the cloud. But another machine has changed that save in
// the meantime, so it can't be replaced. The popup with the question must stay open and show the
// reason.
TEST_F(TwoMachines, ReportWhyTheCloudSaveWasNotReplaced) {
  SaveHero("Olga");
  const std::string older = engine::ReadFile(inCloud).value();
  SaveHero("Ada");
  const std::string newer = engine::ReadFile(inCloud).value();
  engine::WriteFile(inCloud, older);

  Machine second(folders[1].path, cloud.path);
  CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
  second.Start();
  second.Answer(false);
  const auto& popup =
      *UserInterface::GetWindow<CloudSaveSettings>()->Object().Parent()->Find("Popup");
  second.Save();
  engine::WriteFile(inCloud, newer);  // meanwhile, the first machine has saved again
  second.AnswerAboutOther(true);
  second.Run(1);
  EXPECT_TRUE(popup.IsActive());
  EXPECT_EQ(InCloud(), (Names{"Ada", "Olga"}));

  std::filesystem::remove_all(cloud.path);
  second.AnswerAboutOther(true);
  second.Run(1);
  EXPECT_TRUE(popup.IsActive());
}

}  // namespace game
