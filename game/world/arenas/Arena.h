#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "game/world/arenas/FightRound.h"
#include "game/world/arenas/IFight.h"

namespace game {

class ArenaFeatureProvider;
class ArenaLevelProvider;
class ArenaPassiveSkillProvider;
class ArenaSpawnPoints;
class Player;

// So many, each one of these.
class QueueWave : public engine::Component, public IWave {
 public:
  int Amount() const override { return amount; }
  engine::TemplateOf<MobCharacter> GetEnemyTemplate() const override {
    return GetRandomEnemyTemplate(enemiesInfo);
  }

  static void Describe(engine::Description<QueueWave>& d);

 private:
  int amount = 10;
  std::vector<EnemyStruct> enemiesInfo;
};

// The waves on its object and below, one when the last of the one before is dead.
class Round : public FightRound {
 public:
  // Once.
  void StartRound(RoundSetup setup, engine::Action onRoundEnd);

  static void Describe(engine::Description<Round>& d);

 protected:
  float GetWaitFor() const override;

 private:
  void StartNextWaveOrFinish();
  engine::Routine StartWave(const IWave* wave);

  // When this very one begins, and when it is won.
  engine::AuthoredEvent<> StartEvent;
  engine::AuthoredEvent<> EndEvent;

  std::vector<engine::Ref<IWave>> waves;
  std::size_t next = 0;
  engine::Action ended;
  bool started = false;
};

// A fight of many rounds, each harder than the one before: its monsters are stronger and richer,
// and may have passive skills, as the player may for one round. Who leaves gives it up.
class Arena : public engine::Component,
              public INeedLocationFeatures,
              public IHasDrop,
              public IFight {
 public:
  // Once.
  void StartArena(Player& fighter);
  // From the player's death until he is back, his foes are away, and recover.
  void Interrupt();
  void Resume();

  int CurrentRound() const override;
  int RoundCount() const override { return static_cast<int>(rounds.size()); }
  int Left() const override;
  std::vector<MobCharacter*> Foes() const override;

  // What the place does to all that live in it comes on top of what a round does.
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }
  void AddDrop(const std::vector<Drop>& more) override {
    drops.insert(drops.end(), more.begin(), more.end());
  }

  static void Describe(engine::Description<Arena>& d);

 protected:
  void Update() override;
  void OnDestroy() override { TakePassives(); }

 private:
  void StartNextRound();
  void OnRoundEnded();
  engine::Routine Rest();
  void TakePassives();

  engine::Ref<ArenaLevelProvider> levelProvider;
  engine::Ref<ArenaFeatureProvider> featureProvider;
  engine::Ref<ArenaPassiveSkillProvider> passiveSkillProvider;
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::Ref<ArenaSpawnPoints> spawnPoints;
  float restDuration = 0;  // seconds between two rounds
  engine::AuthoredEvent<> RoundStartedEvent;
  engine::AuthoredEvent<> RoundEndedEvent;
  engine::AuthoredEvent<> ArenaEndedEvent;

  std::vector<LocationFeature> features;
  std::vector<Drop> drops;
  std::vector<engine::Ref<Round>> rounds;
  int roundCounter = 0;  // those that have begun
  engine::Ref<Player> player;
  bool isInterrupted = false;
};

}  // namespace game
