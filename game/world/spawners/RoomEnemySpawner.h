#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/world/arenas/IFight.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/spawners/EnemySpawner.h"
#include "game/world/spawners/SpawnTracker.h"

namespace game {

class SpawnerPortal;

// A fight of several rounds in one place. Monsters come one after the other, the slower the more of
// them are alive, from the weakest of the location to the strongest. It is won when all lie still.
class RoomEnemySpawner : public EnemySpawner, public IInitializable<Location&>, public IFight {
 public:
  // So many, each one of these.
  class Round {
   public:
    int Amount() const { return amount; }
    void Deduct() { --amount; }
    engine::TemplateOf<MobCharacter> GetRandomEnemy() const {
      return GetRandomEnemyTemplate(enemyStructs);
    }

    static void Describe(engine::Description<Round>& d);

   private:
    int amount = 1;
    std::vector<EnemyStruct> enemyStructs;
  };

  int LvlGroup() const override { return ownGroup; }
  void Initialize(Location& location) override;
  void Trigger() override { StartSpawner(); }
  // Once.
  void StartSpawner();
  // Whom somebody else has brought into the fight has to fall as well.
  void AddEnemyCount(MobCharacter& enemy) { arrivals.Add(enemy); }

  int Left() const override;
  std::vector<MobCharacter*> Foes() const override { return arrivals.Living(); }

  static void Describe(engine::Description<RoomEnemySpawner>& d);

 protected:
  engine::Vector2 ParkingPlace() override;

 private:
  // Levels of its own leave those of the other spawners as they are.
  static constexpr int ownGroup = -1;

  int ToCome() const;
  engine::Routine Fight();
  void SendOne();
  MobCharacter* PlaceOne(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 at);
  void OnDied(Character& enemy) { EnemyKilled(enemy); }

  bool AutoStart = true;
  std::vector<Round> rounds;
  engine::Ref<engine::SceneObject> SpawnPointsParent;
  engine::TemplateOf<SpawnerPortal> PortalTemplate;
  engine::AuthoredEvent<> StartEvent;
  engine::AuthoredEvent<> EndEvent;

  Lvls lvls;
  float currentLvl = 1;
  float lvlIncrease = 0;
  std::vector<engine::Ref<engine::SceneObject>> spawnPoints;
  SpawnTracker arrivals;
  bool started = false;
};

}  // namespace game
