// What the rounds of all fights have in common.
#pragma once

#include <memory>
#include <vector>

#include "engine/time/Routine.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/world/spawners/EnemySpawner.h"
#include "game/world/spawners/SpawnTracker.h"

namespace game {

// Monsters to send one after the other.
class IWave {
 public:
  virtual ~IWave() = default;
  virtual int Amount() const = 0;
  // None: nobody comes in his place.
  virtual engine::TemplateOf<MobCharacter> GetEnemyTemplate() const = 0;
};

using SpawnPoints = LoopedList<engine::Ref<engine::SceneObject>>;

// What a fight tells each of its rounds.
struct RoundSetup {
  int lvl = 1;
  std::vector<LocationFeature> features;
  std::vector<Drop> drops;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillAssets;
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  // Where they come in turn. All rounds go on in the same list.
  std::shared_ptr<SpawnPoints> spawnPoints;
  // What the monsters belong to.
  engine::Ref<engine::SceneObject> spawnParent;
};

// Brings monsters through portals, and knows when all are dead.
class FightRound : public engine::Component {
 public:
  // Who lives, and who is still to come.
  int Left() const { return toCome + arrivals.Alive(); }
  std::vector<MobCharacter*> Foes() const { return arrivals.Living(); }

 protected:
  // With how many it will bring.
  void SetUp(RoundSetup told, int amount) {
    setup = std::move(told);
    toCome = amount;
  }

  void SpawnPortalWithEnemy(const engine::TemplateOf<MobCharacter>& kind);
  // These end when all that have come are dead.
  engine::Routine SendOneByOne(const IWave* wave);
  engine::Routine WaitForDeaths();

  int AliveEnemiesCount() const { return arrivals.Alive(); }
  // Seconds from one to the next, while so many are alive.
  virtual float GetWaitFor() const = 0;
  // From a spawn point to where they appear.
  virtual engine::Vector2 SpawnOffset() const { return {}; }

 private:
  MobCharacter* SpawnEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position);

  RoundSetup setup;
  int toCome = 0;
  SpawnTracker arrivals;
};

}  // namespace game
