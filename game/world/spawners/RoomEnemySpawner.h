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

// A fight of several rounds in one room. The monsters come one after the other, with longer pauses
// while many are alive. Their levels rise from the lowest of the location to the highest. The fight
// is won when all monsters are dead.
class RoomEnemySpawner : public EnemySpawner, public IInitializable<Location&>, public IFight {
 public:
  // A number of monsters, each chosen at random from the same list.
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
  // Begins the fight. Further calls do nothing.
  void StartSpawner();
  // Adds a monster that other code has created. The fight isn't won until this monster is dead,
  // too.
  void AddEnemyCount(MobCharacter& enemy) { arrivals.Add(enemy); }

  int Left() const override;
  std::vector<MobCharacter*> Foes() const override { return arrivals.Living(); }

  static void Describe(engine::Description<RoomEnemySpawner>& d);

 protected:
  engine::Vector2 ParkingPlace() override;

 private:
  // The location divides its range of levels among all spawners of the same group. This spawner
  // sets the level of each monster itself. So it has a group of its own, and takes no levels from
  // the others.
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
