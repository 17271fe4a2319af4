// Base classes for the rounds of an Arena and of an ArenaEnemySpawner.
#pragma once

#include <memory>
#include <vector>

#include "engine/time/Routine.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/world/spawners/EnemySpawner.h"
#include "game/world/spawners/SpawnTracker.h"

namespace game {

// A number of monsters that a round sends one after the other.
class IWave {
 public:
  virtual ~IWave() = default;
  virtual int Amount() const = 0;
  // Chooses the template of the next monster at random. If the template is null, this monster is
  // left out.
  virtual engine::TemplateOf<MobCharacter> GetEnemyTemplate() const = 0;
};

using SpawnPoints = LoopedList<engine::Ref<engine::SceneObject>>;

// The settings that a fight passes to each of its rounds.
struct RoundSetup {
  int lvl = 1;
  std::vector<LocationFeature> features;
  std::vector<Drop> drops;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillAssets;
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  // The points at which monsters appear. Each new monster uses the next point in the list. All
  // rounds share the list, so a new round goes on where the last one stopped.
  std::shared_ptr<SpawnPoints> spawnPoints;
  // The monsters become children of this object.
  engine::Ref<engine::SceneObject> spawnParent;
};

// Base of a round: sends monsters through portals, and counts how many are left.
class FightRound : public engine::Component {
 public:
  // The number of monsters that are alive or still to come.
  int Left() const { return toCome + arrivals.Alive(); }
  std::vector<MobCharacter*> Foes() const { return arrivals.Living(); }

 protected:
  // Call this before the round starts. The amount is the number of all monsters that the round will
  // send.
  void SetUp(RoundSetup newSetup, int amount) {
    setup = std::move(newSetup);
    toCome = amount;
  }

  void SpawnPortalWithEnemy(const engine::TemplateOf<MobCharacter>& kind);
  // Sends the monsters of a wave one by one, and ends when all that have been sent are dead.
  engine::Routine SendOneByOne(const IWave* wave);
  // Ends when all monsters that have been sent are dead.
  engine::Routine WaitForDeaths();

  int AliveEnemiesCount() const { return arrivals.Alive(); }
  // Seconds from one monster to the next. They may depend on how many monsters are alive. Infinity
  // means: wait until some of them die.
  virtual float GetWaitFor() const = 0;
  // The vector from a spawn point to the portal.
  virtual engine::Vector2 SpawnOffset() const { return {}; }

 private:
  MobCharacter* SpawnEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position);

  RoundSetup setup;
  int toCome = 0;
  SpawnTracker arrivals;
};

}  // namespace game
