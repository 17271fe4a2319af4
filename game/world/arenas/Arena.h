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

// A wave of monsters. The kind of each monster is chosen at random from enemiesInfo.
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

// One round of the fight in an Arena. Its waves are components of this object and its children.
// Each wave begins when all monsters of the previous one are dead.
class Round : public FightRound {
 public:
  // Does nothing if the round has already started. Calls onRoundEnd when the monsters of all waves
  // are dead.
  void StartRound(RoundSetup setup, engine::Action onRoundEnd);

  static void Describe(engine::Description<Round>& d);

 protected:
  float GetWaitFor() const override;

 private:
  void StartNextWaveOrFinish();
  engine::Routine StartWave(const IWave* wave);

  // Raised when this round begins and when it is won. The Arena has similar events that are raised
  // for every round: RoundStartedEvent and RoundEndedEvent.
  engine::AuthoredEvent<> StartEvent;
  engine::AuthoredEvent<> EndEvent;

  std::vector<engine::Ref<IWave>> waves;
  std::size_t next = 0;
  engine::Action ended;
  bool started = false;
};

// Runs a fight of many rounds. In each round the monsters are stronger and drop more than in the
// one before. Some rounds also give passive skills to the monsters or to the hero. Nothing of the
// fight is saved: when the hero leaves the location and comes back, the fight begins anew.
class Arena : public engine::Component,
              public INeedLocationFeatures,
              public IHasDrop,
              public IFight {
 public:
  // Does nothing if the fight has already started.
  void StartArena(Player& fighter);
  // Events in the content files (JSON) call Interrupt when the hero dies, and Resume when the hero
  // is back. In between, the monsters are inactive and have their full health again.
  void Interrupt();
  void Resume();

  int CurrentRound() const override;
  int RoundCount() const override { return static_cast<int>(rounds.size()); }
  int Left() const override;
  std::vector<MobCharacter*> Foes() const override;

  // Receives the features of the location, such as stronger monsters. They apply in every round, in
  // addition to the features of that round.
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }
  void AddDrop(const std::vector<Drop>& more) override {
    drops.insert(drops.end(), more.begin(), more.end());
  }

  static void Describe(engine::Description<Arena>& d);

 protected:
  void LateUpdate() override;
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
  int roundCounter = 0;  // number of rounds that have begun
  engine::Ref<Player> player;
  bool isInterrupted = false;
};

}  // namespace game
