#pragma once

#include <string>
#include <vector>

#include "game/effects/kinds/StatusEffect.h"

namespace engine {
class Reader;
}

namespace game {

// An effect as it stands in a list, in code as in content:
//
//   {Stun, 1.5f}                  1.5 seconds
//   {Bleeding, 5, 0.5f, 3, 25}    5 seconds, half the damage, up to 3 stacks, with a chance of 25%
//
// A copy of its own reads nothing that may be gone when the arrow lands.
struct EffectSpec {
  EffectKind kind = EffectKind::Stun;
  float duration = 0;
  float strength = 0;
  // How often it adds up on one target. With 0 each blow's runs by itself; but of slowness, fear,
  // weakness and blindness only the strongest counts, or one would hardly move among several foes.
  int stacks = 0;
  float chance = 100;
  // Comes exactly when the row before it does, whatever its own chance.
  bool withPrevious = false;
  // The rank of the skill from which on it has this effect.
  int fromRank = 0;
  // The seconds between two heals.
  float frequency = 1;
  // Of a knock-back only. Without a centre it pushes away from who hits.
  engine::Vector2 speed{};
  engine::Ref<engine::SceneObject> center{};
  bool ignorePartialResist = false;
  // In place of all that: an effect with a file of its own.
  engine::Ref<EffectAsset> asset{};

  EffectSpec From(int rank) const;
  EffectSpec WithPrevious() const;
  std::shared_ptr<Effect> Make() const;
  // For players: "Burning: 50%, 5 sec"
  std::string ToText() const;
  // Refuses content that would show an icon and do nothing.
  void CheckStrength(const engine::Reader& reader);

  static void Describe(engine::Description<EffectSpec>& d);
};

using EffectSpecs = std::vector<EffectSpec>;

// One with a file of its own, for many who bring the same.
class StatusEffectAsset : public EffectAsset, public EffectSpec {
 public:
  std::shared_ptr<Effect> GetEffect() const override { return Make(); }

  static void Describe(engine::Description<StatusEffectAsset>& d);
};

EffectSpec KnockBackFrom(engine::Ref<engine::SceneObject> center, engine::Vector2 speed);
// For a hit: every target gets effects of its own, and every chance is rolled anew.
EffectFactory MakeEffectFactory(EffectSpecs rows);

}  // namespace game
