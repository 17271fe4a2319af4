// A player with two machines and one cloud between them. No hero may ever vanish unasked.
#include <set>
#include <thread>

#include "engine/device/services/Services.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/services/CloudServicesData.h"
#include "game/interface/saves/DataWindow.h"
#include "game/interface/saves/GameServices.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

// One of them, from its start to its end.
class Machine {
 public:
  Machine(const std::filesystem::path& data, const std::filesystem::path& cloud)
      : app(MakeOptions(data)) {
    SaveSystem::SetFolder(data);
    SaveSystem::Settings().SetString(engine::LocalGameServices::folderKey, cloud.string());
  }
  ~Machine() { app.End(); }

  void Start() {
    Program::Start(app);
    while (!UserInterface::GetWindow<DataWindow>()) Run(0.02);
    Run(1);
  }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) {
      app.world.Get<engine::Assets>().FinishLoading();
      app.Frame(0.02, false);
      // Copies are packed beside the frames, which would be through before.
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  }
  bool IsAsked() { return UserInterface::GetWindow<DataWindow>()->IsOpen(); }
  void Answer(bool restores) {
    auto& question = *UserInterface::GetWindow<DataWindow>();
    restores ? question.DataAccepted() : question.DataDeclined();
    Run(2);
  }

 private:
  static engine::App::Options MakeOptions(const std::filesystem::path& data) {
    auto made = Program::Options("/");
    made.unseen = true;
    made.loadsAhead = false;
    made.folders.data = data;
    return made;
  }

  engine::App app;
};

using Names = std::set<std::string>;

class TwoMachines : public testing::Test {
 protected:
  void MakeHero(int machine, const char* name, int level) {
    Machine made(folders[machine].path, cloud.path);
    const std::string id = CharacterDatabase::CreateChar(Class::Rogue, name);
    CharacterDatabase::SelectChar(id);
    CharacterDatabase::SetLvl(id, level);
  }
  static Names Here() {
    Names names;
    for (const std::string& id : CharacterDatabase::CharacterIds()) {
      names.insert(CharacterDatabase::GetName(id));
    }
    return names;
  }
  Names InCloud() const {
    Names names;
    const auto copy = engine::ReadFile(cloud.path / "QuillmorSavedData");
    if (!copy) return names;
    for (const auto& each : CloudServicesData::Unpack(*copy).CharactersData) {
      names.insert(each.name);
    }
    return names;
  }
  // What the menu says of the cloud.
  static std::string Trouble() { return GameServices::Instance()->Trouble(); }

  engine::MemoryFolder folders[2], cloud;
};

}  // namespace

TEST_F(TwoMachines, KeepTheirOwnHeroes) {
  MakeHero(0, "Olga", 40);
  MakeHero(1, "Ivo", 1);
  for (int start = 0; start < 3; ++start) {
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_FALSE(first.IsAsked());
    EXPECT_EQ(Trouble(), "");
  }
  EXPECT_EQ(InCloud(), Names{"Olga"});
  for (int start = 0; start < 3; ++start) {
    Machine second(folders[1].path, cloud.path);
    second.Start();
    ASSERT_EQ(second.IsAsked(), start == 0);
    if (start == 0) second.Answer(false);
    EXPECT_EQ(Trouble(), "CloudHoldsOthers");
    EXPECT_EQ(InCloud(), Names{"Olga"});
    EXPECT_EQ(Here(), Names{"Ivo"});
  }
  {
    // It has changed, so it's worth another question.
    MakeHero(0, "Ada", 2);
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_EQ(InCloud(), (Names{"Ada", "Olga"}));
  }
  Machine second(folders[1].path, cloud.path);
  second.Start();
  ASSERT_TRUE(second.IsAsked());
  second.Answer(false);
  // By hand, he is asked, and may think better of it.
  GameServices& services = *GameServices::Instance();
  services.Save();
  second.Run(1);
  EXPECT_EQ(InCloud(), (Names{"Ada", "Olga"}));
  services.SaveOverOtherCopy();
  second.Run(2);
  EXPECT_EQ(InCloud(), Names{"Ivo"});
  EXPECT_EQ(Trouble(), "");
}

TEST_F(TwoMachines, ShareTheirHeroes) {
  MakeHero(0, "Olga", 40);
  MakeHero(1, "Ivo", 1);
  for (int start = 0; start < 2; ++start) Machine(folders[0].path, cloud.path).Start();
  for (int start = 0; start < 3; ++start) {
    for (const auto& folder : {folders[1].path, folders[0].path}) {
      Machine either(folder, cloud.path);
      either.Start();
      if (either.IsAsked()) either.Answer(true);
      EXPECT_EQ(Here(), Names{"Olga"});
      EXPECT_EQ(InCloud(), Names{"Olga"});
      EXPECT_EQ(Trouble(), "");
    }
  }
}

// One that is still on its way looks the same at first.
TEST_F(TwoMachines, ReplaceADamagedCopyOnceItStaysSo) {
  MakeHero(0, "Olga", 40);
  for (int start = 0; start < 2; ++start) Machine(folders[0].path, cloud.path).Start();
  const auto copy = cloud.path / "QuillmorSavedData";
  const std::string half = engine::ReadFile(copy)->substr(0, 300);
  engine::WriteFile(copy, half);
  {
    Machine first(folders[0].path, cloud.path);
    first.Start();
    EXPECT_FALSE(first.IsAsked());
    EXPECT_EQ(Trouble(), "CloudCopyDamaged");
    EXPECT_EQ(engine::ReadFile(copy), half);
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

TEST_F(TwoMachines, TellWhenTheCloudIsOutOfReach) {
  MakeHero(0, "Olga", 40);
  Machine(folders[0].path, cloud.path).Start();
  std::filesystem::remove_all(cloud.path);
  Machine first(folders[0].path, cloud.path);
  first.Start();
  EXPECT_EQ(Trouble(), "CloudNotReached");
  EXPECT_FALSE(exists(cloud.path));
  // Once it is back, it helps to save by hand.
  std::filesystem::create_directory(cloud.path);
  GameServices::Instance()->Save();
  first.Run(2);
  EXPECT_EQ(Trouble(), "");
  EXPECT_EQ(InCloud(), Names{"Olga"});
}

}  // namespace game
