#include "game/skills/class_skills/BaseShot.h"

#include <array>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(BaseShot);

namespace {

constexpr float speed = 500;
constexpr int spread = 15;
constexpr float searchDistance = 200;

// What each rank adds to the damage, in per cent.
constexpr std::array<float, 7> damageOfRank{0, 0, 10, 15, 20, 0, 0};
// The source of these modifiers.
constexpr char ranksSource = 0;

}  // namespace

void BaseShot::Describe(engine::Description<BaseShot>& d) {
  d.Base<ExtendedSkill>()
      .Field("baseDamageMultip", &BaseShot::baseDamageMultip)
      .Field("attackType", &BaseShot::attackType)
      .Field("damageType", &BaseShot::damageType)
      .Field("animatorTriggerName", &BaseShot::animatorTriggerName)
      .Field("projectileTemplate", &BaseShot::projectileTemplate)
      .Field("hitEffectTemplate", &BaseShot::hitEffectTemplate)
      .Field("nailedEffectTemplate", &BaseShot::nailedEffectTemplate)
      .Needed("spawnPoint", &BaseShot::spawnPoint);
}

void BaseShot::OnInitialized() {
  targeter.emplace(Owner());
  damageMultip = SkillStat("DamageMultip", baseDamageMultip);
  Stats.AddStat(damageMultip);
}

void BaseShot::OnRankChanged() {
  damageMultip.RemoveAllModifiers(&ranksSource);
  for (int reached = 0; reached <= Rank(); ++reached) {
    float percent = damageOfRank[static_cast<std::size_t>(reached)];
    if (percent > 0) damageMultip.AddModifier({percent, ModifierType::Percent, &ranksSource});
  }
  constexpr int firstPiercing = 5;
  pierceTimes = Rank() < firstPiercing ? 0 : Rank() - firstPiercing + 1;
}

void BaseShot::OnBeforeCast() { Animator().SetTrigger(animatorTriggerName); }

void BaseShot::OnAction() {
  auto& arrow = Pooler::GetObject(projectileTemplate);
  arrow.SetDamageable(hitEffectTemplate).SetPiercing(pierceTimes).SetNailed(nailedEffectTemplate);
  auto aside = static_cast<float>(engine::SharedRandom().Range(-spread, spread));
  engine::Vector2 velocity = engine::Vector2{speed, aside} * DirX();
  engine::Vector2 start = spawnPoint->Position();
  targeter->TryAutoTarget(velocity, start, searchDistance, arrow.GetSize(),
                          PhysicalSizes::BaseCheckAreaSize);
  arrow.Spawn(Owner(), damageMultip, attackType, damageType, start, velocity);
}

std::string BaseShot::GetDescription() const {
  return GetValueString("Damage", GetDamageString(damageMultip, damageType)) + "\n" +
         GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
}

}  // namespace game
