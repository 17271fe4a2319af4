/*
 * Applies timed buffs that clean up their own object. The speed buff runs as a routine that adds
 * its modifiers, waits, removes them and destroys the object.
 */
#include "game/characters/deprecated/EnemyBuffs.h"

#include <array>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"

namespace game {

ENGINE_CLASS(EnemyDefBuff);
ENGINE_CLASS(EnemySpeedBuff);

void EnemyDefBuff::StartBuff(float seconds) { Object().DestroyIn(seconds); }

void EnemySpeedBuff::StartBuff(Character& character, float percent, float seconds) {
  StartRoutine(Run(&character, percent, seconds));
}

// The parameters are taken by value because the routine outlives the StartBuff call.
engine::Routine EnemySpeedBuff::Run(engine::Ref<Character> character, float percent,
                                    float seconds) {
  const std::array modifiers{
      StatModifier(StatName::AttackSpeed, percent, ModifierType::Multiplier),
      StatModifier(StatName::MovementSpeed, percent, ModifierType::Multiplier)};
  character->Stats().AddModifiers(modifiers);
  co_yield engine::Seconds{seconds};
  // The character may be gone after the wait. Removal uses the same array that was added.
  if (character) character->Stats().RemoveModifiers(modifiers);
  Object().Destroy();
}

}  // namespace game
