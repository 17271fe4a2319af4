/*
 * Gets a blade from the pool for each cast, sets its flight and hands it the caster, the damage
 * and the effects to apply. One stat of the caster picks both the ice template and the extra
 * freezing effect. Ranks raise the fields that the throw and the description read, so the two stay
 * in step.
 */
#include "game/skills/class_skills/SpinningBladeSkill.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/objects/ReturnableBlade.h"

namespace game {

ENGINE_CLASS(SpinningBladeSkill);

SpinningBladeSkill::SpinningBladeSkill() {
  damageMultip = 4;
  baseManaCost = 25;
}

void SpinningBladeSkill::Describe(engine::Description<SpinningBladeSkill>& d) {
  d.Base<AttackSkill>()
      .Field("speed", &SpinningBladeSkill::speed)
      .Field("distance", &SpinningBladeSkill::distance)
      .Needed("bladeTemplate", &SpinningBladeSkill::bladeTemplate)
      .Needed("iceBladeTemplate", &SpinningBladeSkill::iceBladeTemplate);
}

// Bleeding starts at 0, so rank 6 has something to multiply only because rank 4 adds first: 0 +
// 0.3 = 0.3, then 0.3 * 1.5 = 0.45.
RankProgression SpinningBladeSkill::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "Distance", distance, Share(15)},
          {4, "BleedingDamage", bleedingDamageMultip, Plus(0.3f)},
          {5, "Damage", damageMultip, Share(15)},
          {6, "BleedingDamage", bleedingDamageMultip, Times(1.5f)}};
}

bool SpinningBladeSkill::IsIce() const {
  return CharacterStats().GetStatValue(StatName::ChristmasShuriken) > 0;
}

float SpinningBladeSkill::DamageMultip() const {
  return damageMultip * CharacterStats().GetStatValue(StatName::ShurikenDamageDealt);
}

EffectSpecs SpinningBladeSkill::EffectsOf(ReturnableBlade& blade) const {
  // The knockback starts from the blade, not the caster, so the blade must exist before this list
  // is built.
  EffectSpecs rows{{EffectKind::Stun, 1.5f}, KnockBackFrom(&blade.Object(), {100, 75})};
  if (bleedingDamageMultip > 0) {
    rows.push_back({EffectKind::Bleeding, 10, bleedingDamageMultip, 10});
  }
  if (IsIce()) rows.push_back({EffectKind::Freezing, 3});
  return rows;
}

void SpinningBladeSkill::OnAction() {
  auto& blade = PoolerV3::GetObject(IsIce() ? iceBladeTemplate : bladeTemplate);
  // A pooled blade may still hold values from an earlier throw, so speed and distance are set
  // before each Spawn.
  blade.SetSpeed(speed * DirX());
  blade.SetFlyDistance(distance);
  blade.Spawn(ShotStart(PhysicalSizes::ArrowSize), Owner(), DamageMultip(),
              MakeEffectFactory(EffectsOf(blade)));
}

void SpinningBladeSkill::OnBeforeCooldown() {
  if (!CastInvisible()) return;
  EndInvisibility(Owner());
  ResetCooldown();
}

std::string SpinningBladeSkill::GetDescription() const {
  constexpr float mostStacks = 10;
  std::string text = GetDamageLines();
  // Without bleeding the line is left out. With 0.3 it runs from the damage at 0.3 to that at 3.
  if (bleedingDamageMultip > 0) {
    text += GetValueString("BleedingDamage",
                           GetDamageString(bleedingDamageMultip, damageType) + " - " +
                               GetDamageString(bleedingDamageMultip * mostStacks, damageType)) +
            "\n";
  }
  return text + GetDistanceString(distance) + "\n" + GetDefaultDescription();
}

}  // namespace game
