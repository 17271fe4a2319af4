#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/characters/Side.h"

namespace game {

class Character;
class Effect;

ENGINE_ENUM(DamageType, int, None = -1, Physic, Magic, Fire, Cold, Air, Lightning, Poison, Psychic);
// Skills and content name one for each attack, but it has no effect.
ENGINE_ENUM(AttackType, int, Melee, Range, Spell);

// Makes the effects of a hit anew for each target, so that every target gets its own and every
// chance is rolled again.
using EffectFactory = std::function<std::vector<std::shared_ptr<Effect>>()>;

// First those of one sequence, then those of the other; either may be empty.
EffectFactory Merge(EffectFactory first, EffectFactory second);

// One blow, before it is known what becomes of it. Each target gets a copy.
struct HitData {
  float damage = 0;
  game::DamageType damageType = game::DamageType::Physic;
  engine::Ref<Character> attacker;
  EffectFactory effects;
  // Sent back by the one who was hit first.
  bool reflected = false;
  // Damage without a blow, such as bleeding or reflected damage: the target doesn't flinch, and no
  // weapon sounds.
  bool isIndirect = false;
  // An aura's, a cloud's, a rain's: it comes from all around, and its attacker strikes nobody.
  bool ofArea = false;
  // A trap's: nobody strikes, but the foes that it slays are the hero's.
  bool ofTrap = false;
  // Kept when the attacker is gone: a burning arrow still knows for whom it was shot.
  game::Side side = game::Side::None;
  std::optional<engine::Vector2> center;
  float multiplier = 0;  // of the attacker's damage; 0 when the damage is fixed

  HitData() = default;
  // Damage counts without its sign.
  HitData(float hitDamage, game::DamageType type, engine::Ref<Character> from,
          EffectFactory hitEffects = {});
  // Rolls the damage between the attacker's least and greatest, and multiplies it. attackType has
  // no effect.
  HitData(engine::Ref<Character> from, float times, AttackType attackType, game::DamageType type,
          EffectFactory hitEffects = {});

  void AddEffects(EffectFactory more);
  // The same hit with a damage of its own: for who strikes more than once.
  HitData Again() const;
  game::Side Side() const;
  // Whether its attacker has died since, or is gone. Traps never had one.
  bool Orphaned() const;
  // Whose kill it is when this one dies of it. Null when it is nobody's.
  Character* Killer(const Character& victim) const;
  // Where it came from: the centre, the attacker, or (0, 0).
  engine::Vector2 Center() const;
};

// What became of a hit.
struct HitResult {
  float damage = 0;  // before the energy shield; 0 when evaded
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

  // How it looks and sounds, from a graze (0) to the heaviest (1): a fifth of the target's health.
  float Weight() const;
  // Whether the attacker strikes at arm's length, so that it feels the blow as well.
  bool FromCloseBy() const;
};

// The steps of a hit, from the raw damage to the loss of health, the effects and the threat.
HitResult Apply(const HitData& hit, Character& defender);

// Whatever can be hit.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual game::Side Side() const = 0;
  // False when it was dead already or evaded.
  virtual bool TakeDamage(const HitData& hit) = 0;
  virtual bool IsAlive() const = 0;
  // Told with the killer, if there is one.
  virtual engine::Event<Character*>& DeathEvent() = 0;
  // Its middle, where one aims. A crate's own place is its foot.
  virtual engine::Vector2 Position() const = 0;
  virtual bool Reachable() const { return true; }
  // What breaks or goes up, but fights nobody.
  virtual bool IsDestructible() const { return true; }
};

// The only rule of friend and foe.
inline bool CanBeAttackedBy(const IDamageable& target, Side side) { return target.Side() != side; }
inline bool IsFriendlyTo(const IDamageable& target, Side side) { return target.Side() == side; }

}  // namespace game
