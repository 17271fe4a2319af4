#pragma once

#include <functional>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/damage/IExplosion.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/effects/kinds/EffectRow.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

class OverlapTriggerBase;

// A skill that hurts. Whatever it does that with (a blade, an arrow, a burning ground), the hit is
// made here, from one block that content sets and ranks change.
class AttackSkill : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<AttackSkill>& d);

 protected:
  // Harder blows, unless a skill has better uses for its ranks.
  RankLadder Ranks() override;

  // What its hits bring beside the damage, from the rank on that each row names. Content can add
  // more.
  virtual EffectRows Effects() const { return {}; }

  // What a hit is worth now, as a share of the owner's damage.
  virtual float DamageMultip() const { return damageMultip; }

  // Rolls the damage. The factor is that of a single hit that is worth more.
  HitData MakeHit(float factor = 1) const;
  // What this collider stands for, if that is an enemy within reach who isn't on the list; null
  // otherwise.
  IDamageable* FindEnemy(const engine::Collider& target, const IgnoreList& ignoreList = {}) const;
  // Hits it, and puts it on the list. Whether it took damage.
  bool TryDealDamage(engine::Collider& target, const IgnoreList& ignoreList = {});
  bool DealDamage(IDamageable& enemy, const HitData& hit);
  // Everybody inside the shape. How many took damage.
  int HitAll(const OverlapTriggerBase& shape, const IgnoreList& ignoreList = {});
  // Feeds the owner's berserker mode with the first of the hits that it is told of. Make one for
  // each cast or throw.
  std::function<void()> RageOnce(float energy) const;

  // Where things leave from.
  engine::Vector2 SpawnPosition() const;
  // The same for what flies ahead, and is of this size: out of a ditch it leaves a little higher.
  engine::Vector2 ShotStart(engine::Vector2 size) const;
  // The velocity in the world with which a thing of this size meets the enemy ahead. The one given
  // is that of somebody who faces right.
  engine::Vector2 Aim(engine::Vector2 velocity, engine::Vector2 size) const;
  // "Damage", alone and with its kind.
  std::string GetDamageLine() const;
  std::string GetDamageLines() const;
  std::string GetRankText(int ofRank) const override;

  CachedFloat damageMultip = 1;
  AttackType attackType = AttackType::Melee;
  DamageType damageType = DamageType::Physic;
  float shakePower = 3;  // of the camera, with each hit
  // What one still feels of a blow that the enemy evades.
  enum class Felt { Nothing, Shake, Hit } feltWhenEvaded = Felt::Nothing;
  engine::Ref<engine::Template> hitEffectTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
  // How far above and below it looks for whom to aim at, and from where, if that isn't the spawn
  // point.
  engine::Vector2 checkAreaSize = PhysicalSizes::BaseCheckAreaSize;
  engine::Ref<engine::SceneObject> checkAreaStartPoint;

 private:
  EffectRows AllEffects() const;

  EffectRows effects;
  engine::AuthoredEvent<> hitEvent;
};

}  // namespace game
