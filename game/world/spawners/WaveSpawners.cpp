/*
 * Runs a wave of monsters from the trigger to the last death, and defines spawners that differ in
 * what triggers them. StartWave starts the routine Spawn, which calls PlaceOne for each monster,
 * directly or when its portal lets it out. Each first death goes through OnEnemyDied to CountDown,
 * which raises AllEnemiesKilled when awaited reaches zero. Independently of this, Update loads and
 * releases the assets according to the distance of the hero. ResurrectEnemySpawner stands apart:
 * it handles a single monster without the wave code.
 */
#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/characters/movement/Walk.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Interaction.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {

void WaveSpawner::Describe(engine::Description<WaveSpawner>& d) {
  d.Base<EnemySpawner>()
      .Needed("SpawnPoints", &WaveSpawner::SpawnPoints)
      .Field("MinAmount", &WaveSpawner::MinAmount)
      .Field("MaxAmount", &WaveSpawner::MaxAmount)
      .Field("despawnInvisible", &WaveSpawner::despawnInvisible)
      .Deferred("enemyStructs", &WaveSpawner::enemyStructs);
}

void WaveSpawner::Initialize(Location&) { SetPoints(SpawnPoints); }

void WaveSpawner::SetPoints(std::vector<engine::Ref<engine::SceneObject>> points) {
  // The points are kept twice: SpawnPoints for measuring distances in Update, loopedPoints for
  // taking turns. The copy must come before the move below, which may leave the parameter empty.
  SpawnPoints = points;
  loopedPoints = LoopedList(std::move(points));
}

void WaveSpawner::Update() {
  // Distances in units. Loading begins some seconds before the monsters can come into view.
  constexpr float near = 700, far = 900;
  const Player* player = Player::Current();
  if (!player || SpawnPoints.empty()) return;
  // Starting at far caps the result: if the nearest point is 2000 units away, distance is 900,
  // which still counts as far away below.
  float distance = far;
  for (const auto& point : SpawnPoints) {
    distance = std::min(distance, Distance(point->Position(), player->Object().Position()));
  }
  BringBackUnseen(distance);
  if (distance >= far) {
    // Between near and far nothing changes: at 800 units, loaded assets stay loaded and others
    // aren't loaded yet. Without this gap, a hero moving around a single limit would cause loading
    // and releasing again and again.
    prepared.clear();
  } else if (distance < near && prepared.empty()) {
    for (const EnemyStruct& each : enemyStructs) {
      prepared.push_back(World().Get<engine::Assets>().Prepare(*each.Enemy.Get()));
    }
  }
}

float WaveSpawner::GetAverageBaseExp() const {
  return GetAverage([](const MobCharacter& enemy) { return enemy.Exp(); });
}

float WaveSpawner::GetAverageDropRating() const {
  return GetAverage(
      [](const MobCharacter& enemy) { return enemy.ItemDropQuantity() * enemy.ItemDropQuality(); });
}

// Multiplies the weighted mean of one monster by the mean size of the wave. Example: values 10 and
// 20 with weights 1 and 3 give 70 / 4 = 17.5; with 2 to 4 monsters, the result is 17.5 * 3 = 52.5.
float WaveSpawner::GetAverage(const std::function<float(const MobCharacter&)>& ofOne) const {
  float weights = 0, sum = 0;
  for (const EnemyStruct& each : enemyStructs) {
    // Added before the check for an empty entry, so such an entry lowers the average as if its
    // monster gave nothing.
    weights += each.Weight();
    if (!each.Enemy) {
      engine::LogWarning("Spawner " + Object().name + " has empty enemy reference");
      continue;
    }
    // The values of a template can only be read from an object, so create one and destroy it again.
    engine::SceneObject& sample = each.Enemy.Get()->CreateAsleep();
    sum += each.Weight() * ofOne(sample.GetRequired<MobCharacter>());
    sample.Destroy();
  }
  return weights > 0 ? sum / weights * static_cast<float>(MinAmount + MaxAmount) / 2 : 0;
}

void WaveSpawner::StartWave() {
  if (used) return;
  // Set before anything is raised, so that a listener that triggers this spawner again can't start
  // a second wave.
  used = true;
  StartRoutine(Spawn());
  TriggerEvent();
}

engine::Routine WaveSpawner::Spawn() {
  // The upper end is exclusive, hence the + 1: MinAmount 2 and MaxAmount 4 give 2, 3 or 4.
  const int amount = engine::SharedRandom().Range(MinAmount, MaxAmount + 1);
  // Holds the full amount before the first monster appears. If it grew with each arrival, killing
  // the first monster before the second came would already end the fight.
  awaited = amount;
  // An empty wave counts as beaten.
  if (amount == 0) AllEnemiesKilled();
  for (int i = 0; i < amount; ++i) {
    const engine::Vector2 point = loopedPoints.GetNext()->Position();
    const auto kind = GetRandomEnemyTemplate(enemyStructs);
    // Looked up anew for each monster, because the routine runs over several frames and the
    // location may be gone by then.
    ILocation* place = ILocation::Current();
    if (!place) co_return;
    if (const auto portal = Portal()) {
      // The portal calls this later, when the spawner may no longer exist, so self is a Ref that
      // is checked first. The kind and the point are copied, because they are local to this pass
      // of the loop.
      portal.CreateAt(point, &place->Root()).Initialize([self = engine::Ref(this), kind, point] {
        if (self) self->PlaceOne(kind, point);
      });
    } else {
      PlaceOne(kind, point);
    }
    co_yield engine::NextFrame{};
  }
}

void WaveSpawner::PlaceOne(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 point) {
  MobCharacter* enemy = Place(kind, point);
  // If there was no kind of monster to choose from, count this monster as killed. Otherwise the
  // fight could never be won.
  if (!kind) CountDown();
  if (!enemy) return;
  // Subscribes before OnPlaced and EnemySpawnedEvent, so that a death caused by one of them is
  // counted, too.
  enemy->Stats().health.SelfDeathEvent.Add(this, &WaveSpawner::OnEnemyDied);
  placed.emplace_back(enemy);
  if (despawnInvisible) ParkWhenUnseen(*enemy);
  OnPlaced(*enemy);
  // Raised last, so listeners get a monster that OnPlaced has already set up.
  EnemySpawnedEvent(*enemy);
}

// Monsters still inside their portals are missing here, so the list can be shorter than Left().
std::vector<MobCharacter*> WaveSpawner::Living() const {
  std::vector<MobCharacter*> living;
  for (const auto& each : placed) {
    if (each && !each->Dead()) living.push_back(each.Get());
  }
  return living;
}

void WaveSpawner::OnEnemyDied(Character& enemy) {
  // The monster may be resurrected. Don't count its second death.
  enemy.Stats().health.SelfDeathEvent.Remove(this, &WaveSpawner::OnEnemyDied);
  // Raised before the countdown, so for the last monster the listeners of EnemyKilled run before
  // those of AllEnemiesKilled.
  EnemyKilled(enemy);
  CountDown();
}

void WaveSpawner::CountDown() {
  // Reaches zero at most once, since each monster is counted down once and the wave starts only
  // once. EnemySpawnerGroup relies on this.
  if (--awaited == 0) AllEnemiesKilled();
}

namespace {

// Base class of spawners that also bring their parked monsters back each time they are triggered.
class ReturningSpawner : public WaveSpawner {
 public:
  void Trigger() override {
    // The first trigger has no monsters of the wave to bring back, and at later ones StartWave
    // does nothing.
    BringBack();
    StartWave();
  }

  static void Describe(engine::Description<ReturningSpawner>& d) { d.Base<WaveSpawner>(); }

 protected:
  void OnPlaced(MobCharacter& enemy) override {
    if (Player::Current()) enemy.SetTargetIfAggressive(*Player::Current());
  }
};

// Triggered each time the hero walks into its zone.
class PhysicalZoneEnemySpawner : public ReturningSpawner {
 public:
  void Initialize(Location& location) override {
    // Sets up the spawn points before the zone can trigger the wave that needs them.
    WaveSpawner::Initialize(location);
    physicalTrigger->TriggerEnterEvent.Add(this, &PhysicalZoneEnemySpawner::OnEntered);
  }

  static void Describe(engine::Description<PhysicalZoneEnemySpawner>& d) {
    d.Base<ReturningSpawner>().Needed("physicalTrigger",
                                      &PhysicalZoneEnemySpawner::physicalTrigger);
  }

 private:
  void OnEntered(Player&) { Trigger(); }

  engine::Ref<PhysicalTriggerPlayer> physicalTrigger;
};
ENGINE_CLASS(PhysicalZoneEnemySpawner);

// Spawns its monsters through portals. Triggered only by events in the content files (JSON).
class SimplePortalEnemySpawner : public ReturningSpawner {
 public:
  static void Describe(engine::Description<SimplePortalEnemySpawner>& d) {
    d.Base<ReturningSpawner>().Needed("PortalTemplate", &SimplePortalEnemySpawner::PortalTemplate);
  }

 protected:
  // WaveSpawner::Spawn asks for this once per monster.
  engine::TemplateOf<SpawnerPortal> Portal() const override { return PortalTemplate; }

 private:
  engine::TemplateOf<SpawnerPortal> PortalTemplate;
};
ENGINE_CLASS(SimplePortalEnemySpawner);

// Bones that come to life when the hero steps on them. When the monster hasn't been on the screen
// for a while, it turns into bones again.
class ResurrectEnemySpawner : public EnemySpawner, public ITouchable {
 public:
  void Touch(Player&) override { Trigger(); }
  void Untouch(Player&) override {}
  void Trigger() override {
    // Monsters that come back need Rise as well, since OnParked has made the bones visible again.
    for (const auto& parked : BringBack()) Rise(*parked);
    if (used) return;
    // Set before Place, so there is no second attempt if Place returns null. From then on, a touch
    // only wakes a parked monster.
    used = true;
    MobCharacter* enemy = Place(enemyTemplate, ParkingPlace());
    if (!enemy) return;
    ParkWhenUnseen(*enemy);
    if (Player::Current()) enemy->SetTargetIfAggressive(*Player::Current());
    Rise(*enemy);
  }

  static void Describe(engine::Description<ResurrectEnemySpawner>& d) {
    d.Base<EnemySpawner>()
        .Needed("spriteRenderer", &ResurrectEnemySpawner::spriteRenderer)
        .Needed("enemyTemplate", &ResurrectEnemySpawner::enemyTemplate);
  }

 protected:
  // The monster is placed where the bones lie, so it seems to rise from them.
  engine::Vector2 ParkingPlace() override { return spriteRenderer->Object().Position(); }
  void OnParked() override { spriteRenderer->SetEnabled(true); }

 private:
  // Swaps the bones for the monster. The stun is applied along with the animation, so the monster
  // doesn't act at once. OnParked is the counterpart that shows the bones again.
  void Rise(MobCharacter& enemy) {
    constexpr float dazedFor = 1;
    spriteRenderer->SetEnabled(false);
    enemy.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, dazedFor));
    enemy.CharacterAnimator().Play("Resurrect");
  }

  // Shows the bones.
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  engine::TemplateOf<MobCharacter> enemyTemplate;
  bool used = false;
};
ENGINE_CLASS(ResurrectEnemySpawner);

}  // namespace
}  // namespace game
