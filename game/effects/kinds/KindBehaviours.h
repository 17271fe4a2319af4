// What single kinds of effects do beside the common behaviours.
#pragma once

#include "engine/object/Geometry.h"
#include "game/effects/status/EffectBehaviour.h"
#include "game/presentation/visuals/Visuals.h"

namespace engine {
class SceneObject;
}

namespace game {

// Neither moves, turns nor attacks, and breaks off what the character is casting.
class Paralysis : public EffectBehaviour {
 public:
  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Throws the character away from a centre, or from the caster when there was never one, and lets it
// fly until the effect ends.
class Push : public EffectBehaviour, public engine::Tracked {
 public:
  // The speed to the side and upwards.
  Push(engine::Vector2 speed, engine::Ref<engine::SceneObject> from, bool ignoresPartialResist)
      : direction(speed), center(from), ignorePartialResist(ignoresPartialResist) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  engine::Vector2 direction;
  engine::Ref<engine::SceneObject> center;
  bool ignorePartialResist;
};

// Colours the character.
class Tint : public EffectBehaviour {
 public:
  explicit Tint(const ColorData& layer) : color(layer) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  ColorData color;
};

// Enemies don't choose it as a target.
class Unreachability : public EffectBehaviour {
 public:
  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Switches a component on while the effect lasts, such as the copies that a rage leaves behind.
class Switch : public EffectBehaviour {
 public:
  explicit Switch(engine::Ref<engine::Component> switched) : component(switched) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  engine::Ref<engine::Component> component;
};

// Kills when the effect ends, however it ends.
class KillAtEnd : public EffectBehaviour {
 public:
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Heals once, at the beginning: health points, or a share of all health in per cent.
class Heal : public EffectBehaviour {
 public:
  Heal(float points, bool isPercent) : value(points), percent(isPercent) {}

  void Initialize(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  float value;
  bool percent;
};

}  // namespace game
