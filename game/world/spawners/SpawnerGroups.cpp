// Components that connect spawners to each other and to other objects. Set up in the content files
// (JSON).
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

// Treats all monster spawners on this object and its children as one: triggers them together, and
// raises allMobsKilledEvent when the monsters of all of them are dead. Spawners that the chosen
// difficulty has switched off don't count.
class EnemySpawnerGroup : public engine::Component, public IInitializable<Location&> {
 public:
  // Components with a lower order are initialized later. Spawners that the difficulty has switched
  // off are inactive by then, and aren't counted.
  int Order() const override { return -1; }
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
  // Each spawner must call this only once. So a RealmEnemySpawner can't be in a group: it would
  // call this after each death of its monster.
  void OnCleared() {
    if (--left == 0) allMobsKilledEvent();
  }

  std::size_t left = 0;
  engine::AuthoredEvent<> allMobsKilledEvent;
};
ENGINE_CLASS(EnemySpawnerGroup);

// Triggers all ISpawner components on this object and its children together. Example: several
// ResourceSpawners.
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

// This class and the next two each offer one event of a spawner to the content files (JSON).
class OnMobSpawned : public engine::Component {
 public:
  static void Describe(engine::Description<OnMobSpawned>& d) {
    d.Needed("spawner", &OnMobSpawned::spawner).Field("engineEvent", &OnMobSpawned::engineEvent);
  }

 protected:
  void Awake() override { spawner->EnemySpawnedEvent.Add(this, &OnMobSpawned::Raise); }

 private:
  void Raise(MobCharacter& mob) { engineEvent(mob); }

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
  void Awake() override { spawner->EnemyKilled.Add(this, &OnSpawnedMobDeath::Raise); }

 private:
  void Raise(Character& mob) { engineEvent(mob); }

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
  void Awake() override { spawner->TriggerEvent.Add(this, &OnSpawnerTriggered::Raise); }

 private:
  void Raise() { engineEvent(); }

  engine::Ref<IEnemySpawner> spawner;
  engine::AuthoredEvent<> engineEvent;
};
ENGINE_CLASS(OnSpawnerTriggered);

// Makes the monster of a spawner the boss of the location: adapts its health, and notifies the
// LocationManager of its death.
class GuardianSpawner : public engine::Component {
 public:
  // Call this if the hero has already finished the story. Such a strong hero would kill the boss
  // before it has used all of its attacks. So the boss gets more health. Its health is then the
  // same in all difficulties, but it still does more damage in the harder ones.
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
    const float healthFactor = wanted / std::max(ofDifficulty, 1.0f);
    if (healthFactor <= 1) return;
    features.push_back({LocationFeatureType::Health, healthFactor * 100});
    if (isMetAgain) {
      // The fight takes longer, so give a higher reward.
      features.push_back({LocationFeatureType::CurrencyDrop, 50 + healthFactor * 50});
      features.push_back({LocationFeatureType::ExpGain, 120});
    } else if (strikesAsMuchWeaker) {
      features.push_back({LocationFeatureType::Damage, 100 / healthFactor});
    }
    guardian.SetFeatures(features);
  }
  void OnSlain(Character&) { LocationManager::Instance()->OnGuardianSlain(); }

  engine::Ref<IEnemySpawner> spawner;
  // Until the hero has finished the story, the boss has this many times its usual health. Has no
  // effect if the chosen difficulty alone already gives the boss as much health.
  float healthInStory = 1;
  // If true, healthInStory also reduces the damage of the boss by the same factor, so that the
  // fight gets longer but not harder.
  bool strikesAsMuchWeaker = false;
  bool isMetAgain = false;
};
ENGINE_CLASS(GuardianSpawner);

}  // namespace
}  // namespace game
