/*
 * Runs an arena as a chain of rounds, and each round as a chain of waves. StartArena begins the
 * first round; a round sends its waves one after another and then calls back OnRoundEnded, which
 * starts the next round, after a rest if one is set. When no round is left, ArenaEndedEvent is
 * raised. Interrupt and Resume hide and bring back the living monsters.
 */
#include "game/world/arenas/Arena.h"

#include <numeric>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/foundation/collections/Lists.h"
#include "game/world/arenas/ArenaProviders.h"

namespace game {

ENGINE_CLASS(QueueWave);
ENGINE_CLASS(Round);
ENGINE_CLASS(Arena);

namespace {

template <class T>
std::vector<engine::Ref<T>> Below(const engine::SceneObject& object) {
  const auto found = object.GetAllInChildren<T>();
  return {found.begin(), found.end()};
}

}  // namespace

void QueueWave::Describe(engine::Description<QueueWave>& d) {
  d.Field("amount", &QueueWave::amount).Needed("enemiesInfo", &QueueWave::enemiesInfo);
}

void Round::Describe(engine::Description<Round>& d) {
  d.Field("StartEvent", &Round::StartEvent).Field("EndEvent", &Round::EndEvent);
}

// A round can be started only once; later calls do nothing. The amounts of all waves are added up
// before the first one starts, so waves of 5 and 8 give SetUp a total of 13.
void Round::StartRound(RoundSetup setup, engine::Action onRoundEnd) {
  if (std::exchange(started, true)) return;
  waves = Below<IWave>(Object());
  const int amount = std::accumulate(waves.begin(), waves.end(), 0, [](int sum, const auto& each) {
    return sum + each->Amount();
  });
  SetUp(std::move(setup), amount);
  // Must be stored before the first wave is requested: a round without waves finishes at once and
  // calls it before StartRound returns.
  ended = onRoundEnd;
  StartEvent();
  StartNextWaveOrFinish();
}

void Round::StartNextWaveOrFinish() {
  if (next < waves.size()) {
    StartRoutine(StartWave(waves[next++].Get()));
  } else {
    EndEvent();
    ended();
  }
}

engine::Routine Round::StartWave(const IWave* wave) {
  // The next wave is requested only after this one has been sent completely, so waves of a round
  // never overlap in their sending.
  co_yield SendOneByOne(wave);
  StartNextWaveOrFinish();
}

float Round::GetWaitFor() const {
  static constexpr PaceStep pace[] = {{0, 0}, {5, 0.5f}, {10, 3}, {15, 5}, {19, 10}};
  return WaitFor(pace, AliveEnemiesCount());
}

void Arena::Describe(engine::Description<Arena>& d) {
  d.Needed("levelProvider", &Arena::levelProvider)
      .Needed("featureProvider", &Arena::featureProvider)
      .Needed("passiveSkillProvider", &Arena::passiveSkillProvider)
      .Needed("portalTemplate", &Arena::portalTemplate)
      .Needed("spawnPoints", &Arena::spawnPoints)
      .Field("restDuration", &Arena::restDuration)
      .Field("RoundStartedEvent", &Arena::RoundStartedEvent)
      .Field("RoundEndedEvent", &Arena::RoundEndedEvent)
      .Field("ArenaEndedEvent", &Arena::ArenaEndedEvent)
      .Method("StartArena", &Arena::StartArena)
      .Method("Interrupt", &Arena::Interrupt)
      .Method("Resume", &Arena::Resume);
}

void Arena::StartArena(Player& fighter) {
  // The stored player also serves as the mark that the arena has started, so a second call changes
  // nothing.
  if (player) return;
  player = &fighter;
  rounds = Below<Round>(Object());
  StartNextRound();
}

void Arena::StartNextRound() {
  if (roundCounter == std::ssize(rounds)) {
    ArenaEndedEvent();
    return;
  }
  // The increment turns the index into a round number that starts at 1. The first round is
  // rounds[0], but the providers are asked for round 1.
  Round& round = *rounds[static_cast<std::size_t>(roundCounter++)];
  const auto passives = passiveSkillProvider->GetPassiveSkillAssets(roundCounter);
  // The arena is given as the source, so that TakePassives can later remove just these passives
  // and leave the hero's others alone.
  player->PassiveSkillsHolder().AddRange(GetInstances(passives.CharacterAssets), *this);
  RoundStartedEvent();
  round.StartRound({.lvl = levelProvider->GetLevel(roundCounter),
                    .features = Merge(features, featureProvider->GetFeatures(roundCounter)),
                    .drops = drops,
                    .passiveSkillAssets = passives.EnemyAssets,
                    .portalTemplate = portalTemplate,
                    .spawnPoints = spawnPoints->Points(),
                    .spawnParent = &round.Object()},
                   engine::Action(this, &Arena::OnRoundEnded));
}

void Arena::OnRoundEnded() {
  TakePassives();
  RoundEndedEvent();
  // There is a rest only between rounds: three rounds have two rests. After the last round
  // StartNextRound is called directly and ends the arena.
  if (restDuration > 0 && roundCounter < std::ssize(rounds)) {
    StartRoutine(Rest());
  } else {
    StartNextRound();
  }
}

engine::Routine Arena::Rest() {
  co_yield engine::Seconds{restDuration};
  StartNextRound();
}

int Arena::Left() const {
  // roundCounter is already one ahead of the index of the round that was started last. It is 0
  // before the first round, when there is no such index.
  return roundCounter > 0 ? rounds[static_cast<std::size_t>(roundCounter - 1)]->Left() : 0;
}

int Arena::CurrentRound() const {
  // With three rounds and roundCounter at 2, this gives 2 while the round has something left and 3
  // afterwards. After the last round the result stays at RoundCount().
  return Left() > 0 ? roundCounter : std::min(roundCounter + 1, RoundCount());
}

std::vector<MobCharacter*> Arena::Foes() const {
  // Resume needs the deactivated monsters in this list as well. Dead ones are dropped, so they are
  // neither healed by Interrupt nor activated again by Resume.
  auto foes = Object().GetAllInChildren<MobCharacter>(true);
  std::erase_if(foes, [](const MobCharacter* each) { return each->Dead(); });
  return foes;
}

void Arena::LateUpdate() {
  if (!isInterrupted) return;
  // Deactivate the monsters in every frame while the fight is interrupted: portals that were
  // already open when Interrupt was called still let out more monsters.
  for (const MobCharacter* foe : Foes()) foe->Object().SetActive(false);
}

void Arena::Interrupt() {
  isInterrupted = true;
  for (MobCharacter* foe : Foes()) {
    foe->GoHome();
    // Regenerating the maximum value is enough to fill the health from any level, so an
    // interrupted fight gives the player no lasting gain on living monsters.
    foe->Stats().health.Regenerate(foe->Stats().health.MaxValue(), false, false);
    foe->Object().SetActive(false);
  }
}

void Arena::Resume() {
  // While this flag is set, LateUpdate would deactivate the monsters again in the same frame.
  isInterrupted = false;
  for (MobCharacter* foe : Foes()) {
    foe->Object().SetActive(true);
    foe->SetTargetIfAggressive(*player);
  }
}

void Arena::TakePassives() {
  if (player) player->PassiveSkillsHolder().RemoveFromSource(*this);
}

}  // namespace game
