#pragma once

#include <functional>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/IExplosion.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

class OverlapTriggerBase;

// Base of all skills that deal damage, for example with a blade, an arrow or burning ground.
// Creates the HitData of each hit from values that are set in the JSON and that ranks can change.
class AttackSkill : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<AttackSkill>& d);

 protected:
  // By default each rank increases the damage.
  RankProgression Ranks() override;

  // What the hits do besides their damage, such as stunning. Each entry names the first rank that
  // has this effect. The JSON can add more entries.
  virtual EffectSpecs Effects() const { return {}; }

  // The damage of a hit, as a factor on the owner's damage. Ranks and equipment can change it.
  virtual float DamageMultip() const { return damageMultip; }

  // Makes a hit with a random damage from the owner's range, multiplied by the factor.
  HitData MakeHit(float factor = 1) const;
  // Returns the enemy that owns this collider. Null when it is no enemy, is behind a wall, or is on
  // the ignore list.
  IDamageable* FindEnemy(const engine::Collider& target, const IgnoreList& ignoreList = {}) const;
  // Hits the enemy that owns this collider, and puts the enemy on the ignore list. Returns true if
  // the enemy took damage.
  bool TryDealDamage(engine::Collider& target, const IgnoreList& ignoreList = {});
  bool DealDamage(IDamageable& enemy, const HitData& hit);
  // Hits all enemies inside the shape. Returns how many of them took damage.
  int HitAll(const OverlapTriggerBase& shape, const IgnoreList& ignoreList = {});
  // Returns a callback that can be called at each hit, but gives energy to the owner's berserker
  // mode only once. Make a new callback for each cast or throw.
  std::function<void()> RageOnce(float energy) const;

  // Where projectiles and explosions start.
  engine::Vector2 SpawnPosition() const;
  // The point where a projectile of this size starts. This is SpawnPosition or, if the owner stands
  // in a ditch, a point a little higher, so that the projectile gets over the edge.
  engine::Vector2 ShotStart(engine::Vector2 size) const;
  // If there is an enemy ahead, turns the velocity towards it, for a projectile of this size. Pass
  // the velocity for an owner who faces right; it is mirrored for one who faces left.
  engine::Vector2 Aim(engine::Vector2 velocity, engine::Vector2 size) const;
  // Parts of the skill's description. GetDamageLine returns only the line "Damage", GetDamageLines
  // also a line with the type of damage.
  std::string GetDamageLine() const;
  std::string GetDamageLines() const;
  std::string GetRankText(int ofRank) const override;

  CachedFloat damageMultip = 1;
  AttackType attackType = AttackType::Melee;  // has no effect: HitData ignores it
  DamageType damageType = DamageType::Physic;
  float shakePower = 3;  // how much each hit shakes the camera
  // What the player still notices when an enemy evades a hit: nothing, only the shake of the
  // camera, or only the hit effect.
  enum class Felt { Nothing, Shake, Hit } feltWhenEvaded = Felt::Nothing;
  engine::Ref<engine::Template> hitEffectTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
  // Aim sends a box of this size ahead to find an enemy. The box starts at checkAreaStartPoint, or
  // at the spawn point if none is set.
  engine::Vector2 checkAreaSize = PhysicalSizes::BaseCheckAreaSize;
  engine::Ref<engine::SceneObject> checkAreaStartPoint;

 private:
  EffectSpecs AllEffects() const;

  EffectSpecs effects;
  engine::AuthoredEvent<> hitEvent;
};

}  // namespace game
