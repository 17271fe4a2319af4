/*
 * Releases a lightning area and leaves the repeated hits to it. OnAction takes the area from a
 * pool, places it and hands it the hit, the frequency and the duration, so the skill runs no loop
 * itself. The rank rows change damage and duration, while hitFrequency has no row.
 */
#include "game/skills/class_skills/LightningStorm.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/damage/AsyncAffectedArea.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(LightningStorm);

LightningStorm::LightningStorm() {
  damageMultip = 0.75f;
  baseManaCost = 50;
  attackType = AttackType::Range;
  damageType = DamageType::Lightning;
}

void LightningStorm::Describe(engine::Description<LightningStorm>& d) {
  d.Base<AttackSkill>()
      .Field("duration", &LightningStorm::duration)
      .Field("hitFrequency", &LightningStorm::hitFrequency)
      .Needed("areaTemplate", &LightningStorm::areaTemplate);
}

RankProgression LightningStorm::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "Duration", duration, Plus(1, "sec")},
          {4, "Duration", duration, Plus(2, "sec")},
          {5, "Damage", damageMultip, Share(15)},
          {6, "Damage", damageMultip, Share(20)}};
}

EffectSpecs LightningStorm::Effects() const {
  // These three values are constants, so the rank rows don't reach them.
  return {{EffectKind::Stun, 1}, {EffectKind::Electrification, 3}, {EffectKind::Numbness, 3}};
}

void LightningStorm::OnAction() {
  auto& storm = Pooler::GetObject(areaTemplate);
  // The position is set before Spawn starts the area. MakeHit runs once per action, so one hit is
  // handed over for the whole storm.
  storm.SetPosition(SpawnPosition()).Spawn(MakeHit(), hitFrequency, duration);
}

std::string LightningStorm::GetDescription() const {
  // The damage line uses DamageMultip(), not the field damageMultip directly.
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
         GetDurationString("Duration", duration) + "\n" + GetDamageTypeString(damageType) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
