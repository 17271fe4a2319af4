// What makes each round of an arena harder than the one before: levels, features, passive skills.
#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/world/arenas/FightRound.h"

namespace game {

// Rounds count from 1.
class ArenaLevelProvider : public engine::Component, public INeedAverageLocationLevel {
 public:
  int GetLevel(int round) const;
  void SetAverageLvl(int lvl) override { placeLvl = lvl; }

  static void Describe(engine::Description<ArenaLevelProvider>& d);

 private:
  float startValue = 100;
  float growth = 0.5f;
  // Begins at the level of the place where that is higher: for one that follows the player.
  bool notBelowPlace = false;
  int placeLvl = 1;
};

// In per cent for each round after the first.
class ArenaFeatureProvider : public engine::Component {
 public:
  std::vector<LocationFeature> GetFeatures(int round) const;

  static void Describe(engine::Description<ArenaFeatureProvider>& d);

 private:
  float healthGrowthPer = 5;
  float damageGrowthPer = 5;
  float dropGrowthPer = 3;
  float expGrowthPer = 3;
};

// The player, or the monsters.
ENGINE_ENUM(Target, int, Owner, Enemy);

// Passive skills that one round brings to either side.
struct ArenaPassiveSkillAssets {
  std::vector<engine::Ref<PassiveSkillAsset>> EnemyAssets;
  std::vector<engine::Ref<PassiveSkillAsset>> CharacterAssets;

  void Add(engine::Ref<PassiveSkillAsset> asset, Target target);
};

// One of these for each round from the first to the last.
class PassiveSkillGroup : public engine::Component {
 public:
  void TryAddPassiveSkillAssets(int round, ArenaPassiveSkillAssets& assets) const;

  static void Describe(engine::Description<PassiveSkillGroup>& d);

 private:
  int minRound = 0;
  int maxRound = 0;
  Target target = Target::Owner;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillAssets;
};

class ArenaPassiveSkillProvider : public engine::Component {
 public:
  ArenaPassiveSkillAssets GetPassiveSkillAssets(int round) const;

  static void Describe(engine::Description<ArenaPassiveSkillProvider>& d);

 private:
  std::vector<engine::Ref<PassiveSkillGroup>> groups;
};

// Where the monsters of all rounds appear in turn.
class ArenaSpawnPoints : public engine::Component {
 public:
  std::shared_ptr<SpawnPoints> Points();

  static void Describe(engine::Description<ArenaSpawnPoints>& d);

 private:
  std::vector<engine::Ref<engine::SceneObject>> points;
  std::shared_ptr<SpawnPoints> loopedPoints;
};

}  // namespace game
