/*
 * Turns contact with a collider into damage, and gives attack skills their aiming and description
 * texts. In TryDealDamage, FindEnemy filters the collider, MakeHit builds the hit from the values
 * of the current rank, and DealDamage applies it and plays the feedback. HitAll repeats this for
 * each collider in a shape. Projectiles get their start and direction from Targeter through
 * ShotStart and Aim. By default, ranks raise damageMultip, which both the hits and the damage line
 * of the description use.
 */
#include "game/skills/bases/AttackSkill.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/Targeter.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/class_skills/BerserkerModeV2.h"

namespace game {

ENGINE_CLASS(AttackSkill);

void AttackSkill::Describe(engine::Description<AttackSkill>& d) {
  d.Base<ExtendedSkill>()
      .Field("damageMultip", &AttackSkill::damageMultip)
      .Field("attackType", &AttackSkill::attackType)
      .Field("damageType", &AttackSkill::damageType)
      .Field("effects", &AttackSkill::effects)
      .Field("shakePower", &AttackSkill::shakePower)
      .Field("hitEffectTemplate", &AttackSkill::hitEffectTemplate)
      .Field("hitEvent", &AttackSkill::hitEvent)
      .Field("spawnPoint", &AttackSkill::spawnPoint);
}

EffectSpecs AttackSkill::AllEffects() const {
  EffectSpecs all = Effects();
  all.insert(all.end(), effects.begin(), effects.end());
  return all;
}

HitData AttackSkill::MakeHit(float factor) const {
  EffectSpecs reached = AllEffects();
  // Drops the effects of ranks not reached yet: at rank 2, a row with fromRank 3 goes, while rows
  // with fromRank 2 or less stay.
  std::erase_if(reached, [this](const EffectSpec& row) { return row.fromRank > Rank(); });
  return {&Owner(), DamageMultip() * factor, attackType, damageType,
          MakeEffectFactory(std::move(reached))};
}

IDamageable* AttackSkill::FindEnemy(const engine::Collider& target,
                                    const IgnoreList& ignoreList) const {
  auto* damageable = target.Object().Get<IDamageable>();
  if (!damageable || !CanBeAttackedBy(*damageable, Owner().Side())) return nullptr;
  if (Ignores(ignoreList, *damageable) || !CanReach(Owner(), target)) return nullptr;
  return damageable;
}

bool AttackSkill::TryDealDamage(engine::Collider& target, const IgnoreList& ignoreList) {
  IDamageable* enemy = FindEnemy(target, ignoreList);
  if (!enemy) return false;
  // Listed before the damage is dealt, so an enemy that evades is on the list as well and isn't
  // tried again with it.
  AddTo(ignoreList, *enemy);
  return DealDamage(*enemy, MakeHit());
}

bool AttackSkill::DealDamage(IDamageable& enemy, const HitData& hit) {
  // Read before TakeDamage, so that the hit effect appears where the enemy was struck, whatever
  // the damage does to it.
  const engine::Vector2 position = enemy.Position();
  const bool hurt = enemy.TakeDamage(hit);
  if (hurt || feltWhenEvaded == Felt::Shake) {
    GlobalEvents::CallShake(shakePower, Object().Position());
  }
  if (hurt || feltWhenEvaded == Felt::Hit) {
    ShowHit(hitEffectTemplate, position);
    hitEvent();
  }
  return hurt;
}

int AttackSkill::HitAll(const OverlapTriggerBase& shape, const IgnoreList& ignoreList) {
  int damaged = 0;
  for (engine::Collider* each : shape.GetColliders()) damaged += TryDealDamage(*each, ignoreList);
  return damaged;
}

std::function<void()> AttackSkill::RageOnce(float energy) const {
  // Copies of the callback share one flag through the shared_ptr, so they give energy once between
  // them. The flag takes the result of GiveRage: if that returns false, the next hit tries again.
  return [energy, caster = engine::Ref(&Owner()), given = std::make_shared<bool>()] {
    if (!*given && caster) *given = GiveRage(*caster, energy);
  };
}

engine::Vector2 AttackSkill::SpawnPosition() const {
  return spawnPoint ? spawnPoint->Position() : Object().Position();
}

engine::Vector2 AttackSkill::ShotStart(engine::Vector2 size) const {
  return Targeter(Owner()).GetShotStart(SpawnPosition(), DirX() < 0 ? -1.0f : 1.0f, size);
}

engine::Vector2 AttackSkill::Aim(engine::Vector2 velocity, engine::Vector2 size) const {
  constexpr float searchDistance = 200;
  velocity.x *= DirX();
  const engine::Vector2 from = ShotStart(size);
  // How far ShotStart moved the start. The search box gets the same shift: if the shot starts 4
  // higher than SpawnPosition, so does the box at checkAreaStartPoint.
  const engine::Vector2 higher = from - SpawnPosition();
  Targeter(Owner()).TryAutoTarget(
      velocity, from, searchDistance, size, checkAreaSize,
      checkAreaStartPoint ? checkAreaStartPoint->Position() + higher : from);
  return velocity;
}

std::string AttackSkill::GetDamageLine() const {
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n";
}

std::string AttackSkill::GetDamageLines() const {
  return GetDamageLine() + GetDamageTypeString(damageType) + "\n";
}

std::string AttackSkill::GetDescription() const {
  return GetDamageLines() + GetDefaultDescription();
}

RankProgression AttackSkill::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "Damage", damageMultip, Share(10)},
          {4, "Damage", damageMultip, Share(15)},
          {5, "Damage", damageMultip, Share(15)},
          {6, "Damage", damageMultip, Share(20)}};
}

std::string AttackSkill::GetRankText(int ofRank) const {
  std::string text = ExtendedSkill::GetRankText(ofRank);
  // A translated text, under a key such as "DashRank3", stands alone; effect lines are added only
  // to text made from the table.
  if (std::string own; TryLocalize(Format("{0}Rank{1}", SkillName(), ofRank), own)) return text;
  // Effects may contain values from the rank table. Read them as they are at ofRank, or the text
  // would include what later ranks bring.
  ApplyRank(RankSteps(), ofRank);
  const EffectSpecs rows = AllEffects();
  // Puts the values back to the skill's real rank. Don't return between the two ApplyRank calls,
  // or later hits would use the values of ofRank.
  ApplyRank(RankSteps(), Rank());
  for (const EffectSpec& row : rows) {
    // A fromRank below 1 counts as rank 1, so such effects are listed there. Each effect appears
    // only at the rank that brings it.
    if (std::max(row.fromRank, 1) != ofRank || row.asset) continue;
    text += (text.empty() ? "" : "\n") + row.ToText();
  }
  return text;
}

}  // namespace game
