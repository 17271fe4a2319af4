/*
 * Throws a blade from a pool that damages enemies and pulls them towards the thrower. OnAction
 * prepares the blade completely and launches it with Spawn as the last step.
 */
#include "game/skills/class_skills/BladeThrowV2.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/skills/objects/ReturnableBlade.h"

namespace game {

ENGINE_CLASS(BladeThrowV2);

BladeThrowV2::BladeThrowV2() {
  damageMultip = 0.4f;
  baseManaCost = 10;
}

void BladeThrowV2::Describe(engine::Description<BladeThrowV2>& d) {
  d.Base<AttackSkill>()
      .Field("speed", &BladeThrowV2::speed)
      .Field("distance", &BladeThrowV2::distance)
      .Needed("projectileTemplate", &BladeThrowV2::projectileTemplate);
}

RankProgression BladeThrowV2::Ranks() {
  // Rank 5 has no entry, and rank 4 also brings the slowness from Effects.
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "Distance", distance, Share(15)},
          {4, "Damage", damageMultip, Share(15)},
          {6, "Distance", distance, Share(25)}};
}

EffectSpecs BladeThrowV2::Effects() const {
  return {EffectSpec{EffectKind::Slowness, 0.5f, 50, 3}.From(4)};
}

void BladeThrowV2::OnAction() {
  auto& blade = PoolerV3::GetObject(projectileTemplate);
  // A pooled blade may have flown before, so speed, distance and callback are set again for each
  // throw. DirX gives the speed its direction; the distance has no sign.
  blade.SetSpeed(speed * DirX());
  blade.SetFlyDistance(distance);
  blade.SetHitCallback(RageOnce(3));
  // The negative speed pulls enemies towards the thrower.
  EffectFactory back = MakeEffectFactory({KnockBackFrom(&Owner().Object(), {-150, 150})});
  // The pull is passed apart from the effects of the hit, as an argument of its own.
  blade.Spawn(ShotStart(PhysicalSizes::ArrowSize), Owner(), DamageMultip(), MakeHit().effects,
              back);
}

}  // namespace game
