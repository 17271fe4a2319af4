// Components that make each round of an Arena harder than the one before, with higher levels,
// stronger monsters and passive skills. The first round has the number 1.
#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/world/arenas/FightRound.h"

namespace game {

// Computes the level of the monsters. It rises by "growth" with each round.
class ArenaLevelProvider : public engine::Component, public INeedAverageLocationLevel {
 public:
  int GetLevel(int round) const;
  void SetAverageLvl(int lvl) override { placeLvl = lvl; }

  static void Describe(engine::Description<ArenaLevelProvider>& d);

 private:
  float startValue = 100;
  float growth = 0.5f;
  // If true, the first round has at least the level of the location, even if startValue is lower.
  // Meant for locations whose level follows the hero's.
  bool notBelowPlace = false;
  int placeLvl = 1;
};

// Makes the monsters stronger and their loot better in each round. Each field is the percentage
// that every round after the first adds.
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

// Who gets a passive skill: Owner is the hero, Enemy stands for the monsters.
ENGINE_ENUM(Target, int, Owner, Enemy);

// The passive skills that the hero and the monsters get for one round.
struct ArenaPassiveSkillAssets {
  std::vector<engine::Ref<PassiveSkillAsset>> EnemyAssets;
  std::vector<engine::Ref<PassiveSkillAsset>> CharacterAssets;

  void Add(engine::Ref<PassiveSkillAsset> asset, Target target);
};

// Adds a passive skill to each round from minRound to maxRound. The skill is chosen at random from
// the list of this group.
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

// The points at which the monsters of an Arena appear. Each new monster uses the next point in the
// list. All rounds share the list, so a new round goes on where the last one stopped.
class ArenaSpawnPoints : public engine::Component {
 public:
  std::shared_ptr<SpawnPoints> Points();

  static void Describe(engine::Description<ArenaSpawnPoints>& d);

 private:
  std::vector<engine::Ref<engine::SceneObject>> points;
  std::shared_ptr<SpawnPoints> loopedPoints;
};

}  // namespace game
