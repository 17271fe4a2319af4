#pragma once

#include <string>
#include <vector>

#include "game/effects/kinds/StatusEffect.h"

namespace engine {
class Reader;
}

namespace game {

// Describes an effect that is made later, for each target of a hit. Code and content files (JSON)
// list the effects of a skill as specs:
//
//   {Stun, 1.5f}                  stuns for 1.5 seconds
//   {Bleeding, 5, 0.5f, 3, 25}    5 seconds, half the caster's damage, up to 3 stacks, chance 25%
//
// A spec is copied into its hit, so that an arrow can still use it when the skill that shot the
// arrow is gone.
struct EffectSpec {
  EffectKind kind = EffectKind::Stun;
  float duration = 0;
  float strength = 0;
  // The maximum number of stacks on one target. With 0, the effects of several hits run side by
  // side, unless the kind allows only one effect at a time. Slowness, Fear, Weakness and Blindness
  // are such kinds: only the strongest effect stays. Otherwise a hero among several monsters could
  // hardly move.
  int stacks = 0;
  float chance = 100;
  // Ties this effect to the entry before it in the list: both come together, or neither does. The
  // chance of this entry is then ignored.
  bool withPrevious = false;
  // Skills below this rank don't have the effect.
  int fromRank = 0;
  // Seconds between two heals, for kinds that heal over time.
  float frequency = 1;
  // Only for KnockBack. Without a centre the target is pushed away from the attacker.
  engine::Vector2 speed{};
  engine::Ref<engine::SceneObject> center{};
  bool ignorePartialResist = false;
  // If set, this effect is used, and the kind with all its values is ignored.
  engine::Ref<EffectAsset> asset{};

  EffectSpec From(int rank) const;
  EffectSpec WithPrevious() const;
  std::shared_ptr<Effect> Make() const;
  // Describes the effect to players, for example "Burning: 50%, 5 sec".
  std::string ToText() const;
  // Reports an error for a spec in the JSON that sets no strength although its kind needs one. Such
  // an effect would show an icon but do nothing.
  void CheckStrength(const engine::Reader& reader);

  static void Describe(engine::Description<EffectSpec>& d);
};

using EffectSpecs = std::vector<EffectSpec>;

// An EffectSpec with a file of its own, for effects that several skills or items share.
class StatusEffectAsset : public EffectAsset, public EffectSpec {
 public:
  std::shared_ptr<Effect> GetEffect() const override { return Make(); }

  static void Describe(engine::Description<StatusEffectAsset>& d);
};

EffectSpec KnockBackFrom(engine::Ref<engine::SceneObject> center, engine::Vector2 speed);
// Returns a factory that makes the effects of a hit. The factory is called once for each target. It
// rolls the chances anew each time, and makes new effects for that target.
EffectFactory MakeEffectFactory(EffectSpecs specs);

}  // namespace game
