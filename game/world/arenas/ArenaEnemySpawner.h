// The fight on an island: round after round, until the last one is won.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "game/foundation/collections/Group.h"
#include "game/world/arenas/FightRound.h"
#include "game/world/arenas/IFight.h"

namespace game {

// Waves of which all come at once, the next one when they are dead; or one after the other, the
// slower the more are alive.
ENGINE_ENUM(RoundType, int, Instant, Queue);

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
  int amount = 1;     // in each wave, or in all
  int repeat = 1;     // waves
  int maxAlive = 15;  // of those that come one after the other
  std::vector<EnemyStruct> enemiesInfo;
  engine::Vector2 spawnOffset{0, 32};
};

// In the order in which they are fought.
class ArenaRounds : public GroupComponent<engine::Ref<ArenaRound>> {
 public:
  static void Describe(engine::Description<ArenaRounds>& d);
};

// Knows its rounds, and how strong its monsters are. A fight is fought once.
class ArenaEnemySpawner : public engine::Component, public IFight {
 public:
  // Once the island stands.
  void Initialize(int level, std::vector<LocationFeature> placeFeatures,
                  std::vector<Drop> extraDrops);
  void Trigger();

  int CurrentRound() const override { return currentRoundIndex + 1; }
  int RoundCount() const override;
  int Left() const override;
  std::vector<MobCharacter*> Foes() const override;

  engine::AuthoredEvent<>& EndEngineEvent() { return endEngineEvent; }

  static void Describe(engine::Description<ArenaEnemySpawner>& d);

 private:
  void StartNextRound();
  // None before the fight.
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
