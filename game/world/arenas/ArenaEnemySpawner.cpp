/*
 * Drives an island fight as a chain of rounds, each of which starts the next through a callback.
 * Initialize has to come first, because Trigger copies its level, features, drops and spawn points
 * into the setup of the rounds. Trigger then calls StartNextRound, which hands itself to the round
 * as the end action, so that the chain continues when the routine of the round finishes. The index
 * of the current round is the state that Left and Foes rely on to find the round to ask.
 */
#include "game/world/arenas/ArenaEnemySpawner.h"

#include <limits>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/SpawnerPortal.h"

namespace game {

ENGINE_CLASS(ArenaRound);
ENGINE_CLASS(ArenaRounds);
ENGINE_CLASS(ArenaEnemySpawner);

void ArenaRound::Describe(engine::Description<ArenaRound>& d) {
  d.Field("roundType", &ArenaRound::roundType)
      .Field("amount", &ArenaRound::amount)
      .Field("repeat", &ArenaRound::repeat)
      .Field("maxAlive", &ArenaRound::maxAlive)
      .Needed("enemiesInfo", &ArenaRound::enemiesInfo)
      .Field("spawnOffset", &ArenaRound::spawnOffset);
}

float ArenaRound::GetWaitFor() const {
  // Infinity holds the queue back, because SendOneByOne sends nothing while the time since the
  // last monster is less than this value. With maxAlive at 15, the 15th living monster stops the
  // queue, and the first death lets it go on.
  return AliveEnemiesCount() < maxAlive ? WaitFor(usualPace, AliveEnemiesCount())
                                        : std::numeric_limits<float>::infinity();
}

void ArenaRound::StartRound(engine::Action endAction) { StartRoutine(Fight(endAction)); }

engine::Routine ArenaRound::Fight(engine::Action endAction) {
  if (roundType == RoundType::Queue) {
    // This also waits for the deaths after the last monster has been sent, so both branches reach
    // endAction with no enemy alive.
    co_yield SendOneByOne(this);
  } else {
    for (int wave = 0; wave < repeat; ++wave) {
      // The template is requested anew for each monster, so one wave can mix several kinds.
      for (int i = 0; i < amount; ++i) SpawnPortalWithEnemy(GetEnemyTemplate());
      co_yield WaitForDeaths();
    }
  }
  // Has to stay the last step: it starts the next round or ends the fight.
  endAction();
}

void ArenaRounds::Describe(engine::Description<ArenaRounds>& d) {
  d.Base<GroupComponent<engine::Ref<ArenaRound>>>();
}

void ArenaEnemySpawner::Describe(engine::Description<ArenaEnemySpawner>& d) {
  d.NeededParent("enemyPointsParent", &ArenaEnemySpawner::enemyPointsParent)
      .Needed("portalTemplate", &ArenaEnemySpawner::portalTemplate)
      .Needed("rounds", &ArenaEnemySpawner::rounds)
      .Field("startEngineEvent", &ArenaEnemySpawner::startEngineEvent)
      .Field("endEngineEvent", &ArenaEnemySpawner::endEngineEvent)
      .Method("Trigger", &ArenaEnemySpawner::Trigger);
}

void ArenaEnemySpawner::Initialize(int level, std::vector<LocationFeature> placeFeatures,
                                   std::vector<Drop> extraDrops) {
  lvl = level;
  features = std::move(placeFeatures);
  additionalDrop = std::move(extraDrops);
  // Hide the markers of the spawn points: only level designers need to see them.
  enemyPointsParent->SetActive(false);
  const auto& points = enemyPointsParent->Children();
  // All rounds get this same object, so they share one position in the list of points.
  spawnPoints = std::make_shared<SpawnPoints>(
      std::vector<engine::Ref<engine::SceneObject>>(points.begin(), points.end()));
}

void ArenaEnemySpawner::Trigger() {
  ILocation* place = ILocation::Current();
  // The order of the two tests matters. Without a current location "started" stays false, so a
  // later call can still start the fight.
  if (!place || std::exchange(started, true)) return;
  startEngineEvent();
  for (const auto& round : *rounds) {
    round->Initialize({.lvl = lvl,
                       .features = features,
                       .drops = additionalDrop,
                       .portalTemplate = portalTemplate,
                       .spawnPoints = spawnPoints,
                       .spawnParent = &place->Root()});
  }
  StartNextRound();
}

const ArenaRound* ArenaEnemySpawner::Current() const {
  // The index stays on the last round after the fight has ended, so null is returned only before
  // the first round.
  return currentRoundIndex < 0 ? nullptr
                               : (*rounds)[static_cast<std::size_t>(currentRoundIndex)].Get();
}

int ArenaEnemySpawner::RoundCount() const { return static_cast<int>(rounds->size()); }
int ArenaEnemySpawner::Left() const { return Current() ? Current()->Left() : 0; }
std::vector<MobCharacter*> ArenaEnemySpawner::Foes() const {
  return Current() ? Current()->Foes() : std::vector<MobCharacter*>();
}

void ArenaEnemySpawner::StartNextRound() {
  // With three rounds the index goes from -1 to 2, and the fourth call raises endEngineEvent. An
  // empty list raises it at once, straight from Trigger.
  if (currentRoundIndex + 1 < std::ssize(*rounds)) {
    ++currentRoundIndex;
    (*rounds)[static_cast<std::size_t>(currentRoundIndex)]->StartRound(
        engine::Action(this, &ArenaEnemySpawner::StartNextRound));
  } else {
    endEngineEvent();
  }
}

}  // namespace game
