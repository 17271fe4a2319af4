// Starts the game with damaged content files. The game may report that it can't be played, but it
// must not crash.
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/canvas/Label.h"
#include "engine/object/Log.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/quests/QuestFiles.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "game/ui/character/CharCanvasManager.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Runs the whole game, with damaged files in place of some of its content files.
class DamagedGame {
 public:
  DamagedGame(const fs::path& damaged, const fs::path& saves) : app(MakeOptions(damaged, saves)) {
    engine::SeedSharedRandom(1);
    Program::Start(app);
    Run(1);
  }

  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) {
      assets.FinishLoading();
      app.Frame(0.02, false);
    }
  }
  void Make(const char* key) {
    if (auto* objects = assets.Get<engine::Template>(key).Get()) objects->Create();
  }
  // Starts a game with a warrior, casts all skills, and opens the bag.
  void Play() {
    if (!SceneLoader::Instance()) return;
    Make("devtools/start_warrior");
    Run(1.5);
    Make("devtools/to_field");
    Run(2);
    if (Player* player = Player::Current()) {
      for (Skill* skill : player->Skills()) {
        if (skill) player->SkillCaster().TryCast(*skill);
        Run(0.2);
      }
    }
    if (auto* canvas = CharCanvasManager::Instance()) canvas->OpenBag();
    Run(0.3);
    app.End();
  }

  engine::App app;

 private:
  static engine::App::Options MakeOptions(const fs::path& damaged, const fs::path& saves) {
    auto options = HeadlessGame(saves);
    options.content.insert(options.content.begin(), damaged);
    return options;
  }

  engine::Assets& assets = app.world.Get<engine::Assets>();
};

class DamagedContent : public testing::TestWithParam<int> {};

// Copies a content file to the folder "damaged", and flips one bit of this word in the copy.
void DamageWord(const fs::path& damaged, const std::string& file, const std::string& word) {
  std::string text = engine::ReadFile(Program::Options("/").content.front() / file).value();
  text.at(text.find(word)) ^= 1;
  fs::create_directories((damaged / file).parent_path());
  engine::WriteFile(damaged / file, text);
}

}  // namespace

TEST_P(DamagedContent, DoesNotEndTheGame) {
  const fs::path content = Program::Options("/").content.front();
  std::vector<fs::path> files;
  for (const fs::path& file : engine::FilesBelow(content)) {
    if (file.extension() == ".json" && *file.begin() != "art") files.push_back(file);
  }
  engine::SeededRandom random(GetParam());
  constexpr int together = 5;
  for (int round = 0; round < engine::Rounds(1); ++round) {
    engine::TempFolder damaged, saves;
    std::string names;
    for (int count = 0; count < together; ++count) {
      const fs::path& file = files[static_cast<std::size_t>(random.Next(int(files.size())))];
      const int seed = random.Next(1000);
      if (fs::exists(damaged.path / file)) continue;
      fs::create_directories((damaged.path / file).parent_path());
      fs::copy(content / file, damaged.path / file);
      engine::DamageFile(damaged.path / file, seed);
      names += file.string() + " by " + std::to_string(seed) + "\n";
    }
    const pid_t game = fork();
    if (game == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      alarm(60);
      engine::PrintLog(false);
      try {
        DamagedGame(damaged.path, saves.path).Play();
      } catch (const std::exception&) {
        // This is fine: the game has reported why it can't start.
      }
      _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    EXPECT_EQ(status, 0) << names;
  }
}

// If the hero can't be created because of a damaged content file, the game must return to the main
// menu and report the reason there.
TEST(DamagedHero, LeadsBackToTheMenuWithAMessage) {
  for (const auto& [file, word] : {std::pair{"skills/warrior/cyclone.json", "components"},
                                   std::pair{"characters/players/player.json", "components"},
                                   std::pair{"core/managers.json", "Pooler"}}) {
    SCOPED_TRACE(file);
    engine::TempFolder damaged, saves;
    DamageWord(damaged.path, file, word);
    DamagedGame game(damaged.path, saves.path);
    game.Make("devtools/start_warrior");
    game.Run(3);
    EXPECT_FALSE(Player::Current());
    auto* windows = game.app.world.scene.FindFirst<GenericWindows>();
    auto* popup = windows ? windows->Object().GetInChildren<PopupWindow>() : nullptr;
    ASSERT_TRUE(popup);
    const engine::SceneObject* heading = popup->Object().Find("Window/Heading/Text");
    EXPECT_EQ(heading->Get<engine::Label>()->Text(), "This hero can’t be played");
    EXPECT_EQ(CharacterDatabase::CharacterIds().size(), 1u);
  }
}

// A quest or an equipment set with an error is left out as a whole. The game must still start with
// everything else.
TEST(DamagedHero, PlaysWithoutAQuestAndASetThatCantBeRead) {
  engine::TempFolder damaged, saves;
  for (const auto& [file, word] : {std::pair{"quests/toll.json", "MessageGoalAsset"},
                                   std::pair{"quests/freds_package.json", "TalkGoalAsset"},
                                   std::pair{"quests/ribbons.json", "QuestFinishedRequirement"},
                                   std::pair{"items/sets/forest.json", "passives/"}}) {
    DamageWord(damaged.path, file, word);
  }
  DamagedGame game(damaged.path, saves.path);
  game.Make("devtools/start_warrior");
  game.Run(3);
  ASSERT_TRUE(Player::Current());
  EXPECT_FALSE(QuestFiles::TryGetQuestBase("toll"));
  EXPECT_TRUE(QuestFiles::TryGetQuestBase("paper_eater"));
}

INSTANTIATE_TEST_SUITE_P(Part, DamagedContent, testing::Range(0, 6));

}  // namespace game
