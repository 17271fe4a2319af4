// The fight on an island of an IslandLocation: round after round, until the last one is won.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "game/foundation/collections/Group.h"
#include "game/world/arenas/FightRound.h"
#include "game/world/arenas/IFight.h"

namespace game {

// How the monsters of a round appear. Instant: a whole wave at once, and the next wave when all of
// them are dead. Queue: one monster after the other, with longer pauses while many are alive.
ENGINE_ENUM(RoundType, int, Instant, Queue);

// One round of the fight on an island.
class ArenaRound : public FightRound, public IWave {
 public:
  void Initialize(RoundSetup setup) {
    SetUp(std::move(setup), roundType == RoundType::Queue ? amount : amount * repeat);
  }
  void StartRound(engine::Action endAction);

  int Amount() const override { return amount; }
  engine::TemplateOf<MobCharacter> GetEnemyTemplate() const override {
    return GetRandomEnemyTemplate(enemiesInfo);
  }

  static void Describe(engine::Description<ArenaRound>& d);

 protected:
  float GetWaitFor() const override;
  engine::Vector2 SpawnOffset() const override { return spawnOffset; }

 private:
  engine::Routine Fight(engine::Action endAction);

  RoundType roundType = RoundType::Instant;
  int amount = 1;     // monsters in each wave of an Instant round, or in the whole Queue round
  int repeat = 1;     // number of waves in an Instant round
  int maxAlive = 15;  // a Queue round sends no more monsters while this many are alive
  std::vector<EnemyStruct> enemiesInfo;
  engine::Vector2 spawnOffset{0, 32};
};

// Lists the rounds of a fight, in the order in which the ArenaEnemySpawner starts them.
class ArenaRounds : public GroupComponent<engine::Ref<ArenaRound>> {
 public:
  static void Describe(engine::Description<ArenaRounds>& d);
};

// Runs the rounds of a fight one after the other. The fight can be started only once.
class ArenaEnemySpawner : public engine::Component, public IFight {
 public:
  // The IslandLocation calls this once, after placing the island.
  void Initialize(int level, std::vector<LocationFeature> placeFeatures,
                  std::vector<Drop> extraDrops);
  // Starts the fight. Further calls do nothing.
  void Trigger();

  int CurrentRound() const override { return currentRoundIndex + 1; }
  int RoundCount() const override;
  int Left() const override;
  std::vector<MobCharacter*> Foes() const override;

  engine::AuthoredEvent<>& EndEngineEvent() { return endEngineEvent; }

  static void Describe(engine::Description<ArenaEnemySpawner>& d);

 private:
  void StartNextRound();
  // The round that was started last. Null before the fight starts.
  const ArenaRound* Current() const;

  engine::Ref<engine::SceneObject> enemyPointsParent;
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::Ref<ArenaRounds> rounds;
  engine::AuthoredEvent<> startEngineEvent;
  engine::AuthoredEvent<> endEngineEvent;

  int lvl = 1;
  std::vector<LocationFeature> features;
  std::vector<Drop> additionalDrop;
  std::shared_ptr<SpawnPoints> spawnPoints;
  int currentRoundIndex = -1;
  bool started = false;
};

}  // namespace game
