#include "game/core/Checksum.h"
#include "game/core/services/CloudServicesData.h"
#include "tests/DamagedFile.h"
#include "tests/OtherThreads.h"
#include "tests/Rounds.h"
#include "tests/game/RealGame.h"
#include "tests/game/Saves.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class DamagedSaves : public RealGameTest {
 protected:
  void Rest() {
    Run(1);
    engine::RunUntil([this] { return AreKeptTwice(memory.path); }, [this] { Run(0.1); });
  }
  // Flips random bits in the save files, one bit at a time. Each time, a new start of the game must
  // find all saves, and report which file it has restored from its backup. Pass isAtRest = false if
  // something has just been saved: the settings store then still contains some of the texts, so
  // their files need no backup.
  void LoseNothing(bool isAtRest = true) {
    engine::TempFolder left;
    Copy(memory.path, left.path);
    const Texts whole = ReadFrom(left.path);
    int files = 0;
    for (const fs::path& file : engine::FilesBelow(left.path)) {
      const std::string text = *engine::ReadFile(left.path / file);
      std::string record = text;
      const bool isSealed = TakeChecksum(record) == Checksum::Whole;
      files += isSealed;
      for (int flip = 0; flip < engine::Rounds(3) && !text.empty(); ++flip) {
        std::string damagedText = text;
        const auto at = static_cast<std::size_t>(random.Next(static_cast<int>(text.size())));
        damagedText[at] ^= static_cast<char>(1 << random.Next(8));
        engine::TempFolder next;
        Copy(left.path, next.path);
        engine::WriteFile(next.path / file, damagedText);
        ++flips;
        std::map<std::string, RecoveryResult> damaged;
        Texts found = ReadSaves(next.path, &damaged);
        if (isAtRest && isSealed && file.extension() == ".qvx") {
          const std::string key = fs::path(file).replace_extension();
          const bool isInSeal = at + 1 >= record.size();
          if (!isInSeal) {
            ASSERT_EQ(damaged,
                      (std::map<std::string, RecoveryResult>{{key, RecoveryResult::FromBackup}}));
          }
        }
        ASSERT_EQ(found, whole) << file << ", byte " << at;
      }
    }
    EXPECT_GT(files, 10);
  }

  int flips = 0;

 private:
  static void Copy(const fs::path& from, const fs::path& to) {
    fs::copy(from, to, fs::copy_options::recursive);
  }
  static Texts ReadFrom(const fs::path& folder) {
    engine::TempFolder next;
    Copy(folder, next.path);
    return ReadSaves(next.path);
  }

  engine::SeededRandom random{5};
};

}  // namespace

TEST_F(DamagedSaves, LoseNothingWhenABitFlips) {
  Give("items/gear/20/torso_epic");
  Give("items/resources/wood", 40);
  Travel("oldwood");
  Rest();
  {
    SCOPED_TRACE("killed at rest");
    LoseNothing();
  }
  Give("items/resources/wood", 3);
  Run(0.1);
  {
    SCOPED_TRACE("killed at once");
    LoseNothing(false);
  }
  auto populated = CloudServicesData::Populate();
  while (!populated.IsDone()) Run(0.02);
  populated.Result().SetCurrentData();
  Rest();
  {
    SCOPED_TRACE("restored from a copy");
    LoseNothing();
  }
  Give("items/resources/wood", 2);
  app.End();
  {
    SCOPED_TRACE("quit");
    LoseNothing();
  }
  RecordProperty("flips", flips);
}

}  // namespace game
