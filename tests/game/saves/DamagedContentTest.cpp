// Disks damage the game's own files, too. The game may say that it can't be played; it must not
// break down.
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/object/Log.h"
#include "game/characters/actors/Player.h"
#include "game/interface/character/CharCanvasManager.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class DamagedContent : public testing::TestWithParam<int> {
 protected:
  // Begins, fights and looks at everything that the hero has.
  static void Play(const fs::path& damaged, const fs::path& saves) {
    auto options = Program::Options("/");
    options.unseen = true;
    options.loadsAhead = false;
    options.folders.data = saves;
    options.content.insert(options.content.begin(), damaged);
    engine::App app(options);
    auto& assets = app.world.Get<engine::Assets>();
    auto run = [&](double seconds) {
      for (int i = 0; i < std::lround(seconds * 50); ++i) {
        assets.FinishLoading();
        app.Frame(0.02, false);
      }
    };
    auto make = [&](const char* key) {
      if (auto* objects = assets.Get<engine::Template>(key).Get()) objects->Create();
    };
    engine::SeedSharedRandom(1);
    Program::Start(app);
    run(1);
    if (!SceneLoader::Instance()) return;
    make("devtools/start_warrior");
    run(1.5);
    make("devtools/to_field");
    run(2);
    if (Player* player = Player::Current()) {
      for (Skill* skill : player->Skills()) {
        if (skill) player->SkillCaster().TryCast(*skill);
        run(0.2);
      }
    }
    if (auto* canvas = CharCanvasManager::Instance()) canvas->OpenBag();
    run(0.3);
    app.End();
  }
};

}  // namespace

TEST_P(DamagedContent, DoesNotEndTheGame) {
  const fs::path content = Program::Options("/").content.front();
  std::vector<fs::path> files;
  for (const fs::path& file : engine::FilesBelow(content)) {
    if (file.extension() == ".json" && *file.begin() != "art") files.push_back(file);
  }
  engine::SeededRandom random(GetParam());
  for (int round = 0; round < engine::Rounds(1); ++round) {
    // Without a skill of its own, a hero can't be played.
    const fs::path file = GetParam() + round == 0
                              ? fs::path("skills/warrior/cyclone.json")
                              : files[static_cast<std::size_t>(random.Next(int(files.size())))];
    engine::MemoryFolder damaged, saves;
    fs::create_directories((damaged.path / file).parent_path());
    fs::copy(content / file, damaged.path / file);
    engine::DamageFile(damaged.path / file, round == 0 ? 7 : random.Next(1000));
    const pid_t game = fork();
    if (game == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      alarm(60);
      engine::PrintLog(false);
      try {
        Play(damaged.path, saves.path);
      } catch (const std::exception&) {
        // It says why it can't begin.
      }
      _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    EXPECT_EQ(status, 0) << file << ":\n" << engine::ReadFile(damaged.path / file)->substr(0, 2000);
  }
}

INSTANTIATE_TEST_SUITE_P(Part, DamagedContent, testing::Range(0, 6));

}  // namespace game
