/*
 * Takes an explosion from its template, adds the reward in rage, and spawns it at the skill's
 * spawn point.
 */
#include "game/skills/bases/BlastSkill.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(BlastSkill);

void BlastSkill::Describe(engine::Description<BlastSkill>& d) {
  d.Base<AttackSkill>().Needed("explosionTemplate", &BlastSkill::explosionTemplate);
}

void BlastSkill::Blast(float factor) {
  IExplosion& blast = GetInstance(explosionTemplate);
  // With the default givenRage of 0, no callback is set.
  if (givenRage > 0) blast.SetHitCallback(RageOnce(givenRage));
  blast.SetScale(BlastScale()).Spawn(MakeHit(factor), SpawnPosition());
}

}  // namespace game
