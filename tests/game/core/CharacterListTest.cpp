#include <signal.h>
#include <sys/wait.h>

#include <optional>

#include "engine/device/SettingsStore.h"
#include "game/characters/Class.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveSystem.h"
#include "tests/MemoryFolder.h"
#include "tests/TestWorld.h"

namespace game {

struct CharacterList : testing::Test {
  void Restart() {
    world.reset();
    world.emplace();
    world->Add<engine::SettingsStore>(folder.path / "settings.db");
    SaveSystem::SetFolder(folder.path);
  }

  engine::MemoryFolder folder;
  std::optional<engine::TestWorld> world;
};

TEST_F(CharacterList, IsThereAfterARestart) {
  Restart();
  std::string ivo = CharacterDatabase::CreateChar(Class::Vagrant, "Ivo");
  std::string linnet = CharacterDatabase::CreateChar(Class::Archer, "Linnet");
  CharacterDatabase::SelectChar(linnet);
  CharacterDatabase::SetLvl(ivo, 12);
  CharacterDatabase::SetName(ivo, "Ивo");
  Restart();
  EXPECT_EQ(CharacterDatabase::CharacterIds(), (std::vector{ivo, linnet}));
  EXPECT_EQ(CharacterDatabase::CurrentCharName(), "Linnet");
  EXPECT_EQ(CharacterDatabase::GetName(ivo), "Ивo");
  EXPECT_EQ(CharacterDatabase::GetClass(ivo), "Vagrant");
  EXPECT_EQ(CharacterDatabase::GetLvl(ivo), 12);
  EXPECT_TRUE(CharacterDatabase::CharWithNameExists("LINNET"));

  CharacterDatabase::DeleteChar(linnet);
  Restart();
  EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{ivo});
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), ivo);
  EXPECT_FALSE(CharacterDatabase::CharWithNameExists("Linnet"));
}

TEST_F(CharacterList, IsWholeAfterAKillAtAnyMoment) {
  for (int round = 0; round < 20; ++round) {
    world.reset();
    pid_t child = fork();
    if (child == 0) {
      Restart();
      for (int i = 0;; ++i) {
        CharacterDatabase::SelectChar(
            CharacterDatabase::CreateChar(Class::Mage, "Sorrel" + std::to_string(i)));
        auto ids = CharacterDatabase::CharacterIds();
        if (ids.size() > 3) CharacterDatabase::DeleteChar(ids.front());
      }
    }
    usleep(static_cast<useconds_t>(20000 + 1700 * round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    Restart();
    for (const std::string& id : CharacterDatabase::CharacterIds()) {
      EXPECT_EQ(CharacterDatabase::GetName(id).substr(0, 6), "Sorrel");
      EXPECT_EQ(CharacterDatabase::GetClass(id), "Mage");
    }
  }
  EXPECT_FALSE(CharacterDatabase::CharacterIds().empty());
}

}  // namespace game
