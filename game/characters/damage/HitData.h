#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/characters/Side.h"
#include "game/characters/damage/DamageType.h"

namespace game {

class Character;
class Effect;

// Creates the effects of a hit. Called for each target, so that every target gets effects of its
// own, and all chances are rolled again.
using EffectFactory = std::function<std::vector<std::shared_ptr<Effect>>()>;

// Returns a factory that creates the effects of both. Either factory may be empty.
EffectFactory Merge(EffectFactory first, EffectFactory second);

// A hit, before it is resolved. Each target of an attack gets a copy.
struct HitData {
  float damage = 0;
  game::DamageType damageType = game::DamageType::Physic;
  engine::Ref<Character> attacker;
  EffectFactory effects;
  // Whether this damage was reflected back to the attacker by the victim of an attack.
  bool reflected = false;
  // Whether the damage comes indirectly, such as bleeding or reflected damage. The target doesn't
  // flinch, and there is no sound of a weapon.
  bool isIndirect = false;
  // Whether the damage comes from an area, such as an aura, a cloud or a rain, and not from a
  // strike of the attacker.
  bool ofArea = false;
  // Whether the damage comes from a trap. The hero gets the credit for enemies that a trap kills.
  bool ofTrap = false;
  // The attacker's side. An arrow in flight still needs it when the attacker is gone.
  game::Side side = game::Side::None;
  std::optional<engine::Vector2> center;
  float multiplier = 0;  // factor for the attacker's damage; 0 if the damage is fixed

  HitData() = default;
  // The sign of hitDamage doesn't matter.
  HitData(float hitDamage, game::DamageType type, engine::Ref<Character> from,
          EffectFactory hitEffects = {});
  // Rolls a value between the attacker's minimum and maximum damage, and multiplies it by `times`.
  // attackType has no effect.
  HitData(engine::Ref<Character> from, float times, AttackType attackType, game::DamageType type,
          EffectFactory hitEffects = {});

  void AddEffects(EffectFactory more);
  // Returns a copy with newly rolled damage, for attacks that hit several times.
  HitData Again() const;
  game::Side Side() const;
  // Whether the attacker has died or was destroyed. Always false for traps, which have no attacker.
  bool Orphaned() const;
  // The character that gets the credit if the victim dies from this hit. Null if there is none.
  Character* Killer(const Character& victim) const;
  // The position from which the hit came: the center if it is set, otherwise that of the attacker.
  // (0, 0) if there is neither.
  engine::Vector2 Center() const;
};

// What a resolved hit has done. Listeners of the attacker and of the victim receive it.
struct HitResult {
  float damage = 0;  // before the energy shield absorbs its part; 0 if evaded
  float threat = 0;
  game::DamageType damageType = game::DamageType::None;
  bool crited = false;
  bool blocked = false;
  bool reflected = false;
  bool evaded = false;
  bool isIndirect = false;
  bool ofArea = false;
  engine::Ref<Character> target;
  engine::Ref<Character> attacker;
  EffectFactory effects;

  // How strong the hit looks and sounds, from 0 to 1. Depends on how much of the target's maximum
  // health the damage is.
  float Weight() const;
  // Whether the attacker was close to the target, as in a melee attack. If so, the attacker's
  // sprite freezes for a moment, too (see HitStop), and its weapon makes a sound.
  bool FromCloseBy() const;
};

// Resolves a hit: computes the damage, takes it from the defender's energy shield and health, and
// applies the effects.
HitResult Apply(const HitData& hit, Character& defender);

}  // namespace game
