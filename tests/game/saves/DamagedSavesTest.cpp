#include "game/core/Seal.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/game/RealGame.h"
#include "tests/game/Saves.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class DamagedSaves : public RealGameTest {
 protected:
  // Everything twice, so that each file has a backup that says the same.
  void SaveAll() {
    Run(1);
    app.End();
    for (const fs::path& file : engine::FilesBelow(memory.path)) {
      if (file.extension() != ".qvx") continue;
      fs::copy(memory.path / file, engine::BackupOf(memory.path / file),
               fs::copy_options::overwrite_existing);
    }
    app.world.Get<engine::SettingsStore>().TidyUp();
  }
};

}  // namespace

TEST_F(DamagedSaves, LoseNothingByAFlippedBit) {
  Give("items/gear/20/torso_epic");
  Give("items/resources/wood", 40);
  Travel("oldwood");
  SaveAll();
  engine::SeededRandom random(5);
  auto copy = [this](const fs::path& to) {
    fs::copy(memory.path, to, fs::copy_options::recursive);
  };
  engine::MemoryFolder sound;
  copy(sound.path);
  const Texts whole = ReadSaves(sound.path);
  int files = 0;
  for (const fs::path& file : engine::FilesBelow(memory.path)) {
    ++files;
    const std::string text = *engine::ReadFile(memory.path / file);
    // Its seal may lose a bit without harm to the rest.
    std::string record = text;
    BreakSeal(record);
    if (record.empty()) continue;
    for (int flip = 0; flip < engine::Rounds(10); ++flip) {
      engine::MemoryFolder next;
      copy(next.path);
      std::string damaged = text;
      const auto at = static_cast<std::size_t>(random.Next(static_cast<int>(record.size())));
      damaged[at] ^= static_cast<char>(1 << random.Next(8));
      engine::WriteFile(next.path / file, damaged);
      ASSERT_EQ(ReadSaves(next.path), whole) << file << ", byte " << at;
    }
  }
  EXPECT_GT(files, 20);
}

}  // namespace game
