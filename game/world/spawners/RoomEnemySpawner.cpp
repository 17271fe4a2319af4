/*
 * Runs a fight in which monsters arrive one at a time, round after round, with rising levels.
 * Initialize collects the spawn points and the level range, so it must come before StartSpawner,
 * which starts the routine Fight. Fight calls SendOne at a pace that depends on how many monsters
 * are alive, and arrivals calls PlaceOne to create each monster. When no rounds are left and
 * nobody is alive, the closing events are raised.
 */
#include "game/world/spawners/RoomEnemySpawner.h"

#include <limits>
#include <numeric>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/foundation/collections/Lists.h"
#include "game/world/locations/Location.h"

namespace game {

ENGINE_CLASS(RoomEnemySpawner);

void RoomEnemySpawner::Round::Describe(engine::Description<Round>& d) {
  d.Field("amount", &Round::amount).Needed("enemyStructs", &Round::enemyStructs);
}

void RoomEnemySpawner::Describe(engine::Description<RoomEnemySpawner>& d) {
  d.Base<EnemySpawner>()
      .Field("AutoStart", &RoomEnemySpawner::AutoStart)
      .Needed("rounds", &RoomEnemySpawner::rounds)
      .NeededParent("SpawnPointsParent", &RoomEnemySpawner::SpawnPointsParent)
      .Needed("PortalTemplate", &RoomEnemySpawner::PortalTemplate)
      .Field("StartEvent", &RoomEnemySpawner::StartEvent)
      .Field("EndEvent", &RoomEnemySpawner::EndEvent)
      .Method("StartSpawner", &RoomEnemySpawner::StartSpawner);
}

void RoomEnemySpawner::Initialize(Location& location) {
  lvls = location.Asset().Lvls();
  for (engine::SceneObject* each : SpawnPointsParent->Children()) {
    spawnPoints.emplace_back(each);
    // The points serve only as positions from here on, which works while they are inactive.
    each->SetActive(false);
  }
  if (AutoStart) StartSpawner();
}

int RoomEnemySpawner::ToCome() const {
  return std::accumulate(rounds.begin(), rounds.end(), 0,
                         [](int sum, const Round& each) { return sum + each.Amount(); });
}

// Before the start this is 0, although the rounds are already filled.
int RoomEnemySpawner::Left() const { return started ? ToCome() + arrivals.Alive() : 0; }

void RoomEnemySpawner::StartSpawner() {
  if (std::exchange(started, true)) return;
  const int total = ToCome();
  currentLvl = static_cast<float>(lvls.min);
  // Spreads the levels evenly from min to max. Levels 10 to 12 and 5 monsters give a step of 2 / 4
  // = 0.5. A single monster gets the lowest level, and the division by 0 is avoided.
  lvlIncrease =
      total > 1 ? static_cast<float>(lvls.max - lvls.min) / static_cast<float>(total - 1) : 0.0f;
  StartEvent();
  TriggerEvent();
  StartRoutine(Fight());
}

engine::Routine RoomEnemySpawner::Fight() {
  float timer = std::numeric_limits<float>::max();  // so that the first monster comes at once
  while (!rounds.empty()) {
    co_yield engine::NextFrame{};
    timer += Time().Delta();
    // The wait is worked out anew each frame, so a death can change when the next monster comes.
    if (timer <= WaitFor(usualPace, arrivals.Alive())) continue;
    SendOne();
    timer = 0;
  }
  while (arrivals.Alive() > 0) co_yield engine::NextFrame{};
  EndEvent();
  AllEnemiesKilled();
}

void RoomEnemySpawner::SendOne() {
  Round& round = rounds.front();
  // If the round has no kind of monster to choose from, leave this monster out.
  if (const auto kind = round.GetRandomEnemy()) {
    const engine::Vector2 at = GetRandomElement(spawnPoints)->Position();
    arrivals.Send(PortalTemplate, at, Object(),
                  [this, kind](engine::Vector2 position) { return PlaceOne(kind, position); });
  }
  // Deduct even if no monster was sent, or a round without kinds would never end. The erasure must
  // stay last, because it makes the reference round invalid.
  round.Deduct();
  if (round.Amount() <= 0) rounds.erase(rounds.begin());
}

MobCharacter* RoomEnemySpawner::PlaceOne(const engine::TemplateOf<MobCharacter>& kind,
                                         engine::Vector2 at) {
  // Place reads the level stored in the spawner, so it is set just before. The cast cuts off the
  // fraction: 10, 10.5 and 11 become 10, 10 and 11.
  SetLvl(static_cast<int>(currentLvl));
  currentLvl += lvlIncrease;
  MobCharacter* enemy = Place(kind, at);
  if (!enemy) return nullptr;
  enemy->Stats().health.SelfDeathEvent.Add(this, &RoomEnemySpawner::OnDied);
  if (Player::Current()) enemy->SetTargetIfAggressive(*Player::Current());
  EnemySpawnedEvent(*enemy);
  return enemy;
}

engine::Vector2 RoomEnemySpawner::ParkingPlace() { return Object().Position(); }

}  // namespace game
