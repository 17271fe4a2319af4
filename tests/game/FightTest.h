// The base class for tests with characters that need no bodies. Uses the game's real formulas,
// except that each level requires 100 experience.
#pragma once

#include "engine/device/KeyValueStore.h"
#include "engine/device/Random.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/FrameHelpers.h"
#include "game/items/ItemFiles.h"
#include "game/presentation/PresentationFiles.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace game {

// GoogleTest creates a new fixture for each test, so characters, saves and settings from one test
// don't reach the next.
class FightTest : public ::testing::Test {
 protected:
  FightTest() {
    // The fixed seed starts each test with the same series of shared random numbers.
    engine::SeedSharedRandom(1);
    // The files get only pointers to the formulas, which belong to this fixture, and get them
    // before their own Initialize.
    files.LevelStatFormula = &levelStat;
    itemFiles.Initialize();
    files.levelExpFormula = &levelExp;
    files.Initialize();
    shown.Initialize();
    SaveSystem::SetFolder(folder.path);
    world.Make<WaitTillNextFrame>("end of frame");
  }

  // The destructor's body runs before the members are destroyed, so the texts and the localization
  // still exist while they are emptied.
  ~FightTest() override { UseTexts({}); }

  // Replaces all texts of the game by these texts.
  void UseTexts(const std::map<std::string, std::string>& english) {
    texts.texts.clear();
    for (const auto& [key, text] : english) texts.texts[key].english = text;
    localization.assets = {&texts};
    localization.Initialize();
  }

  Character& Make(Side side = Side::Wild, int lvl = 1) {
    Character& character = world.Make<Character>("fighter");
    character.SetSide(side);
    character.Stats().levels.SetLvl(lvl);
    return character;
  }
  class FlatExp : public LevelExpFormula {
   public:
    float Evaluate(int) const override { return 100; }
  };

  // The order of these members matters. The world is declared after the formulas, files and
  // folder, so it is destroyed before them, while everything its characters use still exists. The
  // settings need both the folder and the world, so they come last.
  LocalizationAsset texts;
  Localization localization;
  LevelStatIncreasementFormula levelStat;
  FlatExp levelExp;
  ItemFiles itemFiles;
  CharacterFiles files;
  PresentationFiles shown;
  engine::TempFolder folder;
  engine::TestWorld world;
  engine::KeyValueStore& settings = world.Add<engine::KeyValueStore>(folder.path / "settings");
};

}  // namespace game
