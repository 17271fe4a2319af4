// What content puts between spawners and everything else.
#include <algorithm>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/foundation/Contracts.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/spawners/EnemySpawner.h"
#include "game/world/spawners/ISpawner.h"

namespace game {

namespace {

// All spawners below it, as one: triggers them together, and tells when the last is cleared. Those
// that the chosen difficulty has switched off don't count.
class EnemySpawnerGroup : public engine::Component, public IInitializable<Location&> {
 public:
  int Order() const override { return -1; }  // after whatever switches spawners off
  void Initialize(Location&) override {
    if (Object().IsActive()) left = Spawners().size();
  }
  void Trigger() {
    for (IEnemySpawner* each : Spawners()) each->Trigger();
  }

  static void Describe(engine::Description<EnemySpawnerGroup>& d) {
    d.Field("allMobsKilledEvent", &EnemySpawnerGroup::allMobsKilledEvent)
        .Method("Trigger", &EnemySpawnerGroup::Trigger);
  }

 protected:
  void Awake() override {
    for (IEnemySpawner* each : Spawners()) {
      each->AllEnemiesKilled.Add(this, &EnemySpawnerGroup::OnCleared);
    }
    left = Spawners().size();
  }

 private:
  std::vector<IEnemySpawner*> Spawners() const {
    return Object().GetAllInChildren<IEnemySpawner>();
  }
  // Each tells it once.
  void OnCleared() {
    if (--left == 0) allMobsKilledEvent();
  }

  std::size_t left = 0;
  engine::AuthoredEvent<> allMobsKilledEvent;
};
ENGINE_CLASS(EnemySpawnerGroup);

// Lets all spawners of things below it try.
class Spawners : public engine::Component {
 public:
  void TrySpawn() {
    for (ISpawner* each : Object().GetAllInChildren<ISpawner>()) each->TrySpawn();
  }

  static void Describe(engine::Description<Spawners>& d) {
    d.Method("TrySpawn", &Spawners::TrySpawn);
  }
};
ENGINE_CLASS(Spawners);

// These pass one of a spawner's notices on to whatever content has wired.
class OnMobSpawned : public engine::Component {
 public:
  static void Describe(engine::Description<OnMobSpawned>& d) {
    d.Needed("spawner", &OnMobSpawned::spawner).Field("engineEvent", &OnMobSpawned::engineEvent);
  }

 protected:
  void Awake() override { spawner->EnemySpawnedEvent.Add(this, &OnMobSpawned::Tell); }

 private:
  void Tell(MobCharacter& mob) { engineEvent(mob); }

  engine::Ref<IEnemySpawner> spawner;
  engine::AuthoredEvent<Character&> engineEvent;
};
ENGINE_CLASS(OnMobSpawned);

class OnSpawnedMobDeath : public engine::Component {
 public:
  static void Describe(engine::Description<OnSpawnedMobDeath>& d) {
    d.Needed("spawner", &OnSpawnedMobDeath::spawner)
        .Field("engineEvent", &OnSpawnedMobDeath::engineEvent);
  }

 protected:
  void Awake() override { spawner->EnemyKilled.Add(this, &OnSpawnedMobDeath::Tell); }

 private:
  void Tell(Character& mob) { engineEvent(mob); }

  engine::Ref<IEnemySpawner> spawner;
  engine::AuthoredEvent<Character&> engineEvent;
};
ENGINE_CLASS(OnSpawnedMobDeath);

class OnSpawnerTriggered : public engine::Component {
 public:
  static void Describe(engine::Description<OnSpawnerTriggered>& d) {
    d.Needed("spawner", &OnSpawnerTriggered::spawner)
        .Field("engineEvent", &OnSpawnerTriggered::engineEvent);
  }

 protected:
  void Awake() override { spawner->TriggerEvent.Add(this, &OnSpawnerTriggered::Tell); }

 private:
  void Tell() { engineEvent(); }

  engine::Ref<IEnemySpawner> spawner;
  engine::AuthoredEvent<> engineEvent;
};
ENGINE_CLASS(OnSpawnerTriggered);

// Whoever comes out of this spawner guards the end of the place.
class GuardianSpawner : public engine::Component {
 public:
  // The story is over, and what it made the hero would end each fight before the guardian has shown
  // what it can. So it holds out as long as on the harder difficulties, which differ by its blows.
  void MeetAgain() { isMetAgain = true; }

  static void Describe(engine::Description<GuardianSpawner>& d) {
    d.Needed("spawner", &GuardianSpawner::spawner)
        .Field("healthInStory", &GuardianSpawner::healthInStory)
        .Field("strikesAsMuchWeaker", &GuardianSpawner::strikesAsMuchWeaker)
        .Method("MeetAgain", &GuardianSpawner::MeetAgain);
  }

 protected:
  void Awake() override {
    spawner->EnemySpawnedEvent.Add(this, &GuardianSpawner::OnSpawned);
    spawner->EnemyKilled.Add(this, &GuardianSpawner::OnSlain);
  }

 private:
  void OnSpawned(MobCharacter& guardian) {
    auto features = guardian.Features();
    const float ofDifficulty = FindFeature(features, LocationFeatureType::EnemyStats).Coef();
    const float wanted = isMetAgain ? guardian.HealthWhenMetAgain() : healthInStory;
    const float missing = wanted / std::max(ofDifficulty, 1.0f);
    if (missing <= 1) return;
    features.push_back({LocationFeatureType::Health, missing * 100});
    if (isMetAgain) {
      // So that a minute there brings what it did.
      features.push_back({LocationFeatureType::CurrencyDrop, 50 + missing * 50});
      features.push_back({LocationFeatureType::ExpGain, 120});
    } else if (strikesAsMuchWeaker) {
      features.push_back({LocationFeatureType::Damage, 100 / missing});
    }
    guardian.SetFeatures(features);
  }
  void OnSlain(Character&) { LocationManager::Instance()->OnGuardianSlain(); }

  engine::Ref<IEnemySpawner> spawner;
  float healthInStory = 1;  // so many times that of its kind, with what the difficulty adds
  bool strikesAsMuchWeaker = false;  // so that the longer fight there isn't a harder one
  bool isMetAgain = false;
};
ENGINE_CLASS(GuardianSpawner);

}  // namespace
}  // namespace game
