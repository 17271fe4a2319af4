/*
 * Carries the caster a set distance while a trigger collider deals damage on the way. The collider
 * is off from initialization, goes on in OnLongAction and off again in OnAfterAction, and
 * OnTriggerEnter ignores contacts outside that span. The warrior variant changes just the ranks
 * and effects and keeps this sequence.
 */
#include "game/skills/class_skills/LungeBase.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(LungeBase);
ENGINE_CLASS(WarriorLunge);

LungeBase::LungeBase() {
  damageMultip = 3;
  baseManaCost = 25;
  shakePower = 6;
}

void LungeBase::Describe(engine::Description<LungeBase>& d) {
  d.Base<AttackSkill>()
      .Field("flipBlock", &LungeBase::flipBlock)
      .Field("baseLungeDuration", &LungeBase::baseLungeDuration)
      .Field("lungeDistance", &LungeBase::lungeDistance)
      .Field("obeyGravity", &LungeBase::obeyGravity)
      .Needed("collider", &LungeBase::collider)
      .Field("modifiers", &LungeBase::modifiers);
}

float LungeBase::LungeDuration() const {
  // An attack speed of 100 keeps the base 0.2, and 200 halves it to 0.1. ActionDuration returns
  // the same value, so action and movement take equally long.
  return baseLungeDuration * 100 / CharacterStats().attackSpeed.Value();
}

EffectRows LungeBase::Effects() const {
  return {{EffectKind::Stun, 1}, KnockBackFrom(&Object(), {150, 100})};
}

void LungeBase::OnInitialized() { collider->SetEnabled(false); }

void LungeBase::OnBeforeCast() {
  // With OnlyAction the caster can still turn during the cast, until OnLongAction takes over the
  // facing.
  if (flipBlock == FlipBlock::CastAndAction) TakeOver().Facing();
  constexpr float markerHeight = 32;
  // Shifts the marker by half its length: with a distance of 100 and DirX() at -1, by -50.
  Mark({lungeDistance, markerHeight},
       Owner().GetButtomPosition() + engine::Vector2{lungeDistance / 2 * DirX(), 0});
}

engine::Routine LungeBase::OnLongAction() {
  TakeOver().Movement().Facing().Slippery().Modifiers(modifiers).AfterImage();
  // Must be set before the collider goes on, because OnTriggerEnter calls it, and calling an empty
  // std::function throws.
  giveRage = RageOnce(10);
  collider->SetEnabled(true);
  return Carry(lungeDistance, LungeDuration(), obeyGravity);
}

void LungeBase::OnAfterAction() { collider->SetEnabled(false); }

void LungeBase::OnTriggerEnter(engine::Collider& other) {
  // Rage is asked for only after a hit that dealt damage.
  if (collider->Enabled() && TryDealDamage(other)) giveRage();
}

void WarriorLunge::Describe(engine::Description<WarriorLunge>& d) {
  d.Base<LungeBase>()
      .Field("useFreezing", &WarriorLunge::useFreezing)
      .Field("knockBackPower", &WarriorLunge::knockBackPower);
}

RankLadder WarriorLunge::Ranks() {
  // Rank 5 has no row here; the Bleeding row in Effects carries From(5) instead.
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
          {4, "Damage", damageMultip, Share(15)},
          {6, "Cooldown", cooldownDuration, Times(0.7f)}};
}

EffectRows WarriorLunge::Effects() const {
  EffectRows rows{KnockBackFrom(&Object(), knockBackPower),
                  EffectRow{EffectKind::Bleeding, 5, 0.51f, 5}.From(5)};
  if (useFreezing) {
    // Both rows go in front, which gives the order Freezing, Frost, knockback, Bleeding.
    rows.insert(rows.begin(), {{EffectKind::Freezing, 2}, {EffectKind::Frost, 5}});
  } else {
    rows.insert(rows.begin(), {EffectKind::Stun, stunDuration});
  }
  return rows;
}

}  // namespace game
