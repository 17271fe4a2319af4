/*
 * Carries out what an effect does to a character when it begins and when it ends. Where a
 * behaviour changes something for a while, Initialize makes the change and Terminate takes it back
 * with the same key or values, so the two have to be edited together. Heal acts only at the
 * beginning and KillAtEnd only at the end. SameAs compares types and stored values, which
 * NeedsStrength in StatusEffect.cpp relies on.
 */
#include "game/effects/kinds/KindBehaviours.h"

#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/Effectable.h"

namespace game {

namespace {

// The air time that StatusEffect.cpp derives from the upward speed depends on this gravity, so
// pushPerSecond has to change along with it.
constexpr float pushGravity = 50;
constexpr int tintOrder = 0;

template <class T>
bool IsA(const EffectBehaviour& behaviour) {
  return dynamic_cast<const T*>(&behaviour) != nullptr;
}

}  // namespace

void Paralysis::Initialize(Character& target, Character*) {
  target.Effectable().IncrementImmobility();
  target.Effectable().IncrementUnarming();
  target.InterruptSkills();
}
void Paralysis::Terminate(Character& target, Character*) {
  target.Effectable().DecrementImmobility();
  target.Effectable().DecrementUnarming();
}
bool Paralysis::SameAs(const EffectBehaviour& other) const { return IsA<Paralysis>(other); }

void Push::Initialize(Character& target, Character* caster) {
  Walk* walk = target.Walk();
  if (!walk) return;
  walk->SetOverrideMovement(*this);
  walk->Gravitable().SetGravity(pushGravity, *this);

  engine::Vector2 speed = direction;
  if (caster) {
    // The stat is a percentage: with 20, an upward speed of 275 becomes 330.
    speed.y *= 1 + caster->Stats().GetStatValue(StatName::IncreasedControlDuration) / 100;
  }
  float endured = target.Stats().GetStatValue(StatName::EnemyControlDuration);
  // This stat is a factor: 0.5 turns 330 into 165. A factor of 0 is full immunity, and counts even
  // if the push ignores partial resistance.
  if (endured == 0 || !ignorePartialResist) speed.y *= endured;

  const engine::SceneObject* from = center.Get();
  // Only a centre that was never set is replaced by the caster. A destroyed one isn't None but
  // yields null, so the target gets no velocity.
  if (center.IsNone() && caster) from = &caster->Object();
  if (!from) return;
  // A target at a smaller x than the centre flies towards smaller x. At equal positions x keeps
  // its sign.
  if (target.Object().Position().x < from->Position().x) speed.x = -speed.x;
  walk->SetVelocity(speed);
}
void Push::Terminate(Character& target, Character*) {
  if (!target.Walk()) return;
  target.Walk()->ResetOverrideMovement(*this);
  target.Walk()->Gravitable().RemoveGravity(*this);
}
bool Push::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const Push*>(&other);
  return same && same->direction == direction && same->center == center;
}

void Tint::Initialize(Character& target, Character*) {
  if (target.Visuals()) target.Visuals()->AddColor(color, tintOrder);
}
void Tint::Terminate(Character& target, Character*) {
  if (target.Visuals()) target.Visuals()->RemoveColor(color, tintOrder);
}
bool Tint::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const Tint*>(&other);
  return same && same->color == color;
}

void Unreachability::Initialize(Character& target, Character*) { target.Hide(); }
void Unreachability::Terminate(Character& target, Character*) { target.StopHiding(); }
bool Unreachability::SameAs(const EffectBehaviour& other) const {
  return IsA<Unreachability>(other);
}

void Switch::Initialize(Character& target, Character*) {
  if (component) target.Effectable().SwitchOn(*component);
}
void Switch::Terminate(Character& target, Character*) {
  if (component) target.Effectable().SwitchOff(*component);
}
bool Switch::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const Switch*>(&other);
  return same && same->component == component;
}

void KillAtEnd::Terminate(Character& target, Character*) { target.Stats().health.AbsoluteKill(); }
bool KillAtEnd::SameAs(const EffectBehaviour& other) const { return IsA<KillAtEnd>(other); }

void Heal::Initialize(Character& target, Character*) {
  Health& health = target.Stats().health;
  // With `percent`, a value of 25 heals 100 points of a maximum of 400.
  health.Regenerate(percent ? health.MaxValue() * value / 100 : value, true, true);
}
bool Heal::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const Heal*>(&other);
  return same && same->value == value && same->percent == percent;
}

}  // namespace game
