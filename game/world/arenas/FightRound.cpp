/*
 * Brings monsters into a round through portals and provides the routines with which a round paces
 * them and waits for their deaths. SpawnPortalWithEnemy picks the place and passes a callback to
 * the arrivals, and that callback creates the monster with SpawnEnemy. The setup must be filled
 * before the first portal opens.
 */
#include "game/world/arenas/FightRound.h"

#include <limits>

#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/effects/passives/PassiveSkillsHolder.h"

namespace game {

void FightRound::SpawnPortalWithEnemy(const engine::TemplateOf<MobCharacter>& kind) {
  // Counted down before the check below, so a monster without a kind doesn't remain among those
  // still to come.
  --toCome;
  // Without a kind of monster, open no portal: the round would wait forever for the death of a
  // monster that never comes.
  if (!kind) return;
  const engine::Vector2 at = setup.spawnPoints->GetNext()->Position() + SpawnOffset();
  arrivals.Send(setup.portalTemplate, at, Object(),
                [this, kind](engine::Vector2 position) { return SpawnEnemy(kind, position); });
}

MobCharacter* FightRound::SpawnEnemy(const engine::TemplateOf<MobCharacter>& kind,
                                     engine::Vector2 position) {
  if (!setup.spawnParent) return nullptr;
  MobCharacter& enemy =
      PlaceEnemy(kind, position, *setup.spawnParent, setup.lvl, setup.features, setup.drops);
  enemy.PassiveSkillsHolder().AddRange(GetInstances(setup.passiveSkillAssets));
  if (Player::Current()) enemy.SetTargetIfAggressive(*Player::Current());
  return &enemy;
}

engine::Routine FightRound::SendOneByOne(const IWave* wave) {
  // Still less than infinity, so a GetWaitFor that returns infinity holds back even the first
  // monster.
  float sinceLast = std::numeric_limits<float>::max();  // the first monster comes at once
  for (int sent = 0; sent < wave->Amount(); ++sent) {
    // GetWaitFor is asked again in each frame, so a death during the pause can shorten it.
    while (sinceLast < GetWaitFor()) {
      co_yield engine::NextFrame{};
      sinceLast += Time().Delta();
    }
    SpawnPortalWithEnemy(wave->GetEnemyTemplate());
    sinceLast = 0;
  }
  co_yield WaitForDeaths();
}

engine::Routine FightRound::WaitForDeaths() {
  while (AliveEnemiesCount() > 0) co_yield engine::NextFrame{};
}

}  // namespace game
