// Spawners of adds: monsters that help a boss in its fight. They have the level of the boss and
// drop nothing.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/spawners/EnemySpawner.h"

namespace game {
namespace {

// Base class of the spawners in this file. Checks from time to time whether the boss needs help.
// The boss is the last monster that came from bossSpawner.
class AddsSpawner : public engine::Component, public INeedLocationFeatures {
 public:
  void SetFeatures(const std::vector<LocationFeature>& ofPlace) override { features = ofPlace; }

  static void Describe(engine::Description<AddsSpawner>& d) {
    d.Needed("bossSpawner", &AddsSpawner::bossSpawner)
        .Needed("spawnPoints", &AddsSpawner::spawnPoints);
  }

 protected:
  void Awake() override {
    points = LoopedList(spawnPoints);
    bossSpawner->EnemySpawnedEvent.Add(this, &AddsSpawner::OnBossSpawned);
  }
  void Update() override {
    timer += Time().Delta();
    if (timer <= CheckInterval() || !boss || !CanSpawnMore()) return;
    if (boss->Dead()) {
      boss = nullptr;
    } else if (boss->TargetSeeker().HasTarget()) {
      SpawnAdds(*boss);
      timer = 0;
    }
  }

  // Seconds between two checks.
  virtual float CheckInterval() const = 0;
  virtual bool CanSpawnMore() const = 0;
  // Called with the boss at each check, but only while the boss has a target.
  virtual void SpawnAdds(MobCharacter& fighting) = 0;

  engine::Vector2 NextPoint() { return points.GetNext()->Position(); }
  // Creates an add. Returns null if the location was unloaded.
  MobCharacter* MakeAdd(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 at, int lvl) {
    ILocation* place = ILocation::Current();
    if (!place) return nullptr;
    MobCharacter& add = kind.CreateAt(at, &place->Root());
    add.SetLvl(lvl);
    add.SetFeatures(features);
    if (Player::Current()) add.SetTargetIfAggressive(*Player::Current());
    add.BlockDrop();
    return &add;
  }

 private:
  void OnBossSpawned(MobCharacter& spawned) { boss = &spawned; }

  engine::Ref<IEnemySpawner> bossSpawner;
  std::vector<engine::Ref<engine::SceneObject>> spawnPoints;
  LoopedList<engine::Ref<engine::SceneObject>> points;
  std::vector<LocationFeature> features;
  engine::Ref<MobCharacter> boss;
  float timer = 0;
};

// Spawns adds each time the boss's health has fallen to the next threshold.
class AddsSpawnerThreshold : public AddsSpawner {
 public:
  struct ThresholdBlock {
    float HealthPerThreshold = 50;  // in percent of the boss's health
    engine::TemplateOf<MobCharacter> MobTemplate;
    int Amount = 1;

    static void Describe(engine::Description<ThresholdBlock>& d) {
      d.Field("HealthPerThreshold", &ThresholdBlock::HealthPerThreshold)
          .Needed("MobTemplate", &ThresholdBlock::MobTemplate)
          .Field("Amount", &ThresholdBlock::Amount);
    }
  };

  static void Describe(engine::Description<AddsSpawnerThreshold>& d) {
    d.Base<AddsSpawner>()
        .Needed("portalTemplate", &AddsSpawnerThreshold::portalTemplate)
        .Needed("thresholdBlocks", &AddsSpawnerThreshold::thresholdBlocks)
        .Field("checkHealthFrequency", &AddsSpawnerThreshold::checkHealthFrequency)
        .Method("Dismiss", &AddsSpawnerThreshold::Dismiss);
  }

  // Kills all adds, and prevents further ones. Call this at the end of the fight.
  void Dismiss() {
    thresholdBlocks.clear();
    dismissed = true;
    for (const auto& add : adds) {
      if (add && !add->Dead()) add->Stats().health.AbsoluteKill();
    }
  }

 protected:
  float CheckInterval() const override { return checkHealthFrequency; }
  bool CanSpawnMore() const override { return !thresholdBlocks.empty(); }
  void SpawnAdds(MobCharacter& boss) override {
    const Health& health = boss.Stats().health;
    const ThresholdBlock block = thresholdBlocks.front();
    if (block.HealthPerThreshold < health.CurrentValue() / health.MaxValue() * 100) return;
    thresholdBlocks.erase(thresholdBlocks.begin());
    for (int i = 0; i < block.Amount && ILocation::Current(); ++i) {
      const engine::Vector2 at = NextPoint();
      portalTemplate.CreateAt(at, &ILocation::Current()->Root())
          .Initialize([self = engine::Ref(this), kind = block.MobTemplate, at,
                       lvl = boss.Character::Lvl()] {
            if (self && !self->dismissed) self->adds.emplace_back(self->MakeAdd(kind, at, lvl));
          });
    }
  }

 private:
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  // The thresholds that the boss's health hasn't reached yet. They are checked in this order, so
  // the highest must come first.
  std::vector<ThresholdBlock> thresholdBlocks;
  float checkHealthFrequency = 1;
  std::vector<engine::Ref<MobCharacter>> adds;
  bool dismissed = false;
};
ENGINE_CLASS(AddsSpawnerThreshold);

// Spawns adds again and again, but no more than maxAliveEnemies at a time.
class AddsSpawnerTime : public AddsSpawner {
 public:
  static void Describe(engine::Description<AddsSpawnerTime>& d) {
    d.Base<AddsSpawner>()
        .Needed("weightableMobTemplates", &AddsSpawnerTime::weightableMobTemplates)
        .Field("amount", &AddsSpawnerTime::amount)
        .Field("frequency", &AddsSpawnerTime::frequency)
        .Field("maxAliveEnemies", &AddsSpawnerTime::maxAliveEnemies);
  }

 protected:
  float CheckInterval() const override { return frequency; }
  bool CanSpawnMore() const override { return aliveEnemies < maxAliveEnemies; }
  void SpawnAdds(MobCharacter& boss) override {
    const auto& kind = ChooseElement(weightableMobTemplates);
    for (int i = 0; i < amount && CanSpawnMore(); ++i) {
      MobCharacter* add = MakeAdd(kind, NextPoint(), boss.Character::Lvl());
      if (!add) return;
      ++aliveEnemies;
      add->Stats().health.SelfDeathEvent.Add(this, &AddsSpawnerTime::OnDied);
      add->Stats().health.RessurectEvent.Add(this, &AddsSpawnerTime::OnResurrected);
    }
  }

 private:
  void OnDied(Character&) { --aliveEnemies; }
  void OnResurrected() { ++aliveEnemies; }

  // All adds that appear together are of the same kind. Kinds with a higher weight are chosen more
  // often.
  std::vector<Weightable<engine::TemplateOf<MobCharacter>>> weightableMobTemplates;
  int amount = 1;
  float frequency = 10;
  int maxAliveEnemies = 3;
  int aliveEnemies = 0;
};
ENGINE_CLASS(AddsSpawnerTime);

}  // namespace
}  // namespace game
