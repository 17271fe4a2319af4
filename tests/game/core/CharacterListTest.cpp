/*
 * Checks that the list of heroes and the data stored under their ids stay consistent through
 * restarts, damaged files and a killed process. The tests change heroes through CharacterDatabase
 * and read them back, in part after Restart or directly from Store(). Where a test replaces files
 * or forks, it drops the world first, and Restart then begins with what is on the disk.
 */
#include <signal.h>
#include <sys/wait.h>

#include "game/core/CharacterDatabase.h"
#include "game/core/SavedRecords.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/game/core/CoreTest.h"

namespace game {

struct CharacterList : CoreTest {};

TEST_F(CharacterList, IsThereAfterARestart) {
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
  // The search for a name ignores case.
  EXPECT_TRUE(CharacterDatabase::CharWithNameExists("LINNET"));

  CharacterDatabase::DeleteChar(linnet);
  Restart();
  EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{ivo});
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), ivo);
  EXPECT_FALSE(CharacterDatabase::CharWithNameExists("Linnet"));
}

TEST_F(CharacterList, CorrectsInvalidValuesAndRaisesEvents) {
  struct Listener : engine::Tracked {
    std::string heard;
    void OnFirst(const std::string& name, Class kind) {
      heard += "first " + name + " " + std::string(engine::NameOf(kind)) + " ";
    }
    void OnChange() { heard += "change "; }
  } listener;
  CharacterDatabase::FirstCharacterCreatedEvent.Add(&listener, &Listener::OnFirst);
  CharacterDatabase::CharacterChangedEvent.Add(&listener, &Listener::OnChange);
  // Only the first creation raises the first event, and only SelectChar raises the change event,
  // so creating Ada adds nothing to heard.
  std::string ivo = CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
  std::string ada = CharacterDatabase::CreateChar(Class::Mage, "Ada");
  CharacterDatabase::SelectChar(ivo);
  EXPECT_EQ(listener.heard, "first Ivo Rogue change ");

  // The fraction is cut off, not rounded.
  CharacterDatabase::SetGearScore(1234.9f, ivo);
  EXPECT_EQ(CharacterDatabase::GetGearScore(ivo), 1234);
  CharacterDatabase::SetLvl(ivo, -3);
  EXPECT_EQ(CharacterDatabase::GetLvl(ivo), 1);
  EXPECT_EQ(CharacterDatabase::GetVersion(ivo), 2);
  // Versions are kept between 1 and 2, so 0 becomes 1 and 5 becomes 2.
  CharacterDatabase::SetVersion(ivo, 0);
  EXPECT_EQ(CharacterDatabase::GetVersion(ivo), 1);
  CharacterDatabase::SetVersion(ivo, 5);
  EXPECT_EQ(CharacterDatabase::GetVersion(ivo), 2);
  // The id takes the place of an empty name, in the store as well.
  CharacterDatabase::SetName(ivo, "");
  EXPECT_EQ(CharacterDatabase::GetName(ivo), ivo);
  EXPECT_EQ(Store().GetString("CharacterName" + ivo), ivo);
  EXPECT_EQ(CharacterDatabase::GetName("nobody"), "");

  listener.heard.clear();
  // Neither an unknown id nor a hero who isn't current affects the selection, so no event follows.
  // Deleting the current hero raises one, and as no hero is left, the current id becomes empty.
  CharacterDatabase::DeleteChar("nobody");
  CharacterDatabase::DeleteChar(ada);
  EXPECT_EQ(listener.heard, "");
  CharacterDatabase::DeleteChar(ivo);
  EXPECT_EQ(listener.heard, "change ");
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), "");
}

TEST_F(CharacterList, IsRebuiltWhenItIsLost) {
  std::string ivo = CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
  std::string ada = CharacterDatabase::CreateChar(Class::Mage, "Ada");
  CharacterDatabase::DeleteChar(ada);
  // CreateChar was called, but not SelectChar, as if the process had been killed between the two
  // calls. Then the first hero in the list must be the current one.
  EXPECT_EQ(CharacterDatabase::CurrentCharId(), ivo);
  // The ids must be found again without a readable list, and Ada, who was deleted, must not come
  // back.
  for (const char* damaged : {"{\"Objectr\": []}", ""}) {
    Store().SetString("CharacterNames", damaged);
    EXPECT_EQ(CharacterDatabase::CharacterIds(), std::vector{ivo});
  }
  // Converting a float beyond the range of int is undefined in C++, so the score must be limited
  // first.
  for (float huge : {1e30f, std::numeric_limits<float>::infinity()}) {
    CharacterDatabase::SetGearScore(huge, ivo);
    EXPECT_EQ(CharacterDatabase::GetGearScore(ivo), std::numeric_limits<int>::max());
  }
}

TEST_F(CharacterList, SurvivesADamagedSettingsFile) {
  for (const char* name : {"Ivo", "Ada"}) CharacterDatabase::CreateChar(Class::Mage, name);
  const std::vector<std::string> heroes = CharacterDatabase::CharacterIds();
  world.reset();
  const std::filesystem::path path = folder.path / "settings";
  const std::filesystem::path backup = engine::BackupOf(path);
  const std::string sound = engine::ReadFile(path).value();
  const std::string soundBackup = engine::ReadFile(backup).value();
  // Every third seed damages the backup, too. With an intact backup, the list must come back
  // whole. With both files damaged it may be empty, but then HasLosses must report it.
  for (int seed = 0; seed < engine::Rounds(40); ++seed) {
    SCOPED_TRACE(seed);
    world.reset();
    engine::WriteFile(path, sound);
    engine::WriteFile(backup, soundBackup);
    engine::DamageFile(path, seed);
    bool isBackupDamaged = seed % 3 == 0;
    if (isBackupDamaged) engine::DamageFile(backup, seed + 5);
    Restart();
    if (!isBackupDamaged) {
      ASSERT_EQ(CharacterDatabase::CharacterIds(), heroes);
    } else if (CharacterDatabase::CharacterIds().empty()) {
      EXPECT_TRUE(Store().HasLosses()) << "the player isn't told of the loss";
    }
  }
}

TEST_F(CharacterList, DeletesAllDataOfACharacter) {
  std::string ivo = CharacterDatabase::CreateChar(Class::Rogue, "Ivo");
  Store().SetFloat("CurrentExp" + ivo, 30);
  Store().SetInt("Gold" + ivo, 5);
  SaveList("Equipment" + ivo, std::vector{1, 2});
  SaveList("LocationLastDifficulties" + ivo, std::vector{1, 2});
  SaveSystem::SaveTime(60, "GameTime" + ivo);
  SaveList(CharacterKey(ivo, "ActiveEffects"), std::vector{3});
  // This one call must clear settings, saved lists, the play time and the hero's own folder.
  // Reading a deleted value then gives 0 or an empty list.
  CharacterDatabase::DeleteChar(ivo);
  EXPECT_EQ(Store().GetFloat("CurrentExp" + ivo), 0);
  EXPECT_EQ(Store().GetInt("Gold" + ivo), 0);
  EXPECT_TRUE(LoadList<int>("Equipment" + ivo).empty());
  EXPECT_TRUE(LoadList<int>("LocationLastDifficulties" + ivo).empty());
  EXPECT_EQ(SaveSystem::LoadTime("GameTime" + ivo), 0);
  EXPECT_FALSE(std::filesystem::exists(folder.path / "PlayerData" / ("Char_" + ivo)));
}

TEST_F(CharacterList, IsCompleteWheneverTheProcessIsKilled) {
  for (int round = 0; round < 20; ++round) {
    // The world goes before fork, so that parent and child don't both hold a live one on the same
    // save folder.
    world.reset();
    int begun[2];
    ASSERT_EQ(pipe(begun), 0);
    pid_t child = fork();
    if (child == 0) {
      Restart();
      // Runs until it is killed. Once there are four heroes, the first is deleted just after being
      // selected, so a kill can also hit the deletion of the current hero.
      for (int i = 0;; ++i) {
        CharacterDatabase::CreateChar(Class::Mage, "Sorrel" + std::to_string(i));
        auto ids = CharacterDatabase::CharacterIds();
        CharacterDatabase::SelectChar(ids.front());
        Store().Flush();
        if (ids.size() > 3) CharacterDatabase::DeleteChar(ids.front());
        if (i == 0 && write(begun[1], "!", 1) != 1) _exit(1);
      }
    }
    char first;
    // Blocks until the child has finished its first pass, so a hero has been saved before the
    // kill.
    EXPECT_EQ(read(begun[0], &first, 1), 1);
    // The wait grows from 0 to 32.3 ms (1700 * 19 microseconds), so that the kills hit different
    // steps.
    usleep(static_cast<useconds_t>(1700 * round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(begun[0]);
    close(begun[1]);

    Restart();
    for (const std::string& id : CharacterDatabase::CharacterIds()) {
      // A hero who was saved only in part would show here by a wrong name or class.
      EXPECT_EQ(CharacterDatabase::GetName(id).substr(0, 6), "Sorrel");
      EXPECT_EQ(CharacterDatabase::GetClass(id), "Mage");
    }
    EXPECT_FALSE(CharacterDatabase::CharacterIds().empty());
    // If there is a current hero, that hero must exist.
    EXPECT_EQ(CharacterDatabase::CurrentCharName().empty(),
              CharacterDatabase::CurrentCharId().empty());
  }
}

}  // namespace game
