// Spawns monsters that come back some time after they were killed. Used in realms (locations of
// type Realm).
#include "engine/content/Describe.h"
#include "engine/content/Enum.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GameTimer.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "game/world/locations/RealmEntity.h"
#include "game/world/spawners/EnemySpawner.h"
#include "game/world/spawners/SpawnModes.h"

namespace game {
namespace {

// Spawns one monster at a time. After its death, the next one can come when cooldownDuration is
// over. That time also passes while the hero is in other locations, but not while the game is
// closed.
class RealmEnemySpawner : public EnemySpawner,
                          public IInitializable<Location&>,
                          public ISavableEntity<DefaultTimeData> {
 public:
  std::string Id() const override { return id; }
  // Only the time of the last death is saved. A living monster isn't, so after loading, the
  // spawner can be triggered afresh unless the cooldown still runs.
  DefaultTimeData GetState() const override { return {lastKilledTime}; }
  void RestoreState(const DefaultTimeData& state) override { lastKilledTime = state.t; }

  void Initialize(Location&) override {
    // With Manual, or without a trigger object, the spawner acts only when something calls Trigger
    // directly.
    if (spawnTrigger != SpawnTrigger::Manual && trigger) {
      trigger->Triggered().Add(this, &RealmEnemySpawner::TryAutoTrigger);
    }
  }

  void Update() override {
    const Player* player = Player::Current();
    // The distance is measured from the spawn point, which is also where parked monsters wait.
    if (player) BringBackUnseen(Distance(spawnPoint->Position(), player->Object().Position()));
  }

  void Trigger() override {
    // This has to come before the check below. While its monster is parked, enemySpawned is still
    // true, so Trigger would return without waking it.
    BringBack();
    if (enemySpawned || InCooldown()) return;
    const engine::Vector2 at = spawnPoint->Position();
    if (delay == SpawnDelay::Portals) {
      // The portal calls back later, when the spawner may be gone, hence the Ref. The position is
      // copied, so the monster appears where the portal was opened.
      portalTemplate.CreateAt(at, &Object()).Initialize([self = engine::Ref(this), at] {
        if (self) self->Spawn(at);
      });
    } else {
      Spawn(at);
    }
    // Without a portal, Spawn has already raised EnemySpawnedEvent at this point, so listeners
    // hear of the monster before they hear of the trigger.
    TriggerEvent();
    // Set even if the monster is still to come out of the portal, so that a second trigger
    // meanwhile doesn't create another one.
    enemySpawned = true;
  }

  static void Describe(engine::Description<RealmEnemySpawner>& d) {
    d.Base<EnemySpawner>()
        .Needed("id", &RealmEnemySpawner::id)
        .Needed("cooldownDuration", &RealmEnemySpawner::cooldownDuration)
        .Field("spawnTrigger", &RealmEnemySpawner::spawnTrigger)
        .Field("despawnInvisible", &RealmEnemySpawner::despawnInvisible)
        .Field("setTarget", &RealmEnemySpawner::setTarget)
        .Field("delay", &RealmEnemySpawner::delay)
        .Field("portalTemplate", &RealmEnemySpawner::portalTemplate)
        .Needed("mobTemplate", &RealmEnemySpawner::mobTemplate)
        .Field("side", &RealmEnemySpawner::side)
        .Field("trigger", &RealmEnemySpawner::trigger)
        .Needed("spawnPoint", &RealmEnemySpawner::spawnPoint);
  }

 protected:
  engine::Vector2 ParkingPlace() override { return spawnPoint->Position(); }

 private:
  void TryAutoTrigger() {
    if (spawnTrigger == SpawnTrigger::Straight) Trigger();
  }

  bool InCooldown() const {
    // The sum is made in double, because a float can't hold every whole number above 16,777,216.
    // After a death at 1000 with a cooldown of 300, the spawner is blocked at 1299 and free at
    // 1300.
    const double over = static_cast<double>(lastKilledTime) + cooldownDuration->Get();
    return lastKilledTime > 0 && over > static_cast<double>(GameTimer::CurrentTime());
  }

  void Spawn(engine::Vector2 at) {
    MobCharacter* enemy = Place(mobTemplate, at);
    if (!enemy) return;
    enemy->SetSide(side);
    if (setTarget && Player::Current()) enemy->SetTargetIfAggressive(*Player::Current());
    // The horizontal scale of the spawn point sets the direction: a point mirrored with a scale of
    // -1 makes the monster look left.
    if (spawnPoint->LocalScale().x > 0) {
      enemy->Walk()->LookRight();
    } else {
      enemy->Walk()->LookLeft();
    }
    if (despawnInvisible) ParkWhenUnseen(*enemy);
    enemy->Stats().health.SelfDeathEvent.Add(this, &RealmEnemySpawner::OnDied);
    // Raised last, so that listeners receive a monster whose level, side and direction are set and
    // whose death is already watched.
    EnemySpawnedEvent(*enemy);
  }

  void OnDied(Character& enemy) {
    // Each monster counts once. If it is revived and dies again, the cooldown doesn't start anew.
    enemy.Stats().health.SelfDeathEvent.Remove(this, &RealmEnemySpawner::OnDied);
    lastKilledTime = GameTimer::CurrentTime();
    EnemyKilled(enemy);
    AllEnemiesKilled();
    // Cleared only after the events, so a listener that calls Trigger during them doesn't get a
    // new monster.
    enemySpawned = false;
  }

  std::string id;
  engine::Ref<FloatReference> cooldownDuration;
  SpawnTrigger spawnTrigger = SpawnTrigger::Straight;
  bool despawnInvisible = true;
  bool setTarget = false;
  SpawnDelay delay = SpawnDelay::None;
  // Used only if delay is Portals.
  engine::TemplateOf<SpawnerPortal> portalTemplate;
  engine::TemplateOf<MobCharacter> mobTemplate;
  Side side = Side::Wild;
  engine::Ref<ISpawnerTrigger> trigger;
  engine::Ref<engine::SceneObject> spawnPoint;
  // play time at the last death (see GameTimer); 0 if no monster was killed yet
  std::int64_t lastKilledTime = 0;
  // True from the trigger until the death of the monster, also while it is parked.
  bool enemySpawned = false;
};
ENGINE_CLASS(RealmEnemySpawner);

// Marks the position of a monster in the location editor, and names its kind.
class EnemySpawnPoint : public engine::Component {
 public:
  const engine::TemplateOf<MobCharacter>& MobTemplate() const { return mobTemplate; }

  static void Describe(engine::Description<EnemySpawnPoint>& d) {
    d.Needed("mobTemplate", &EnemySpawnPoint::mobTemplate);
  }

 private:
  engine::TemplateOf<MobCharacter> mobTemplate;
};
ENGINE_CLASS(EnemySpawnPoint);

}  // namespace
}  // namespace game
