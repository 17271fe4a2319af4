// Behaviours that only a few kinds of effects need. CommonBehaviours.h has the common ones.
#pragma once

#include "engine/object/Geometry.h"
#include "game/effects/status/EffectBehaviour.h"
#include "game/presentation/visuals/Visuals.h"

namespace engine {
class SceneObject;
}

namespace game {

// Keeps the character from moving, turning and attacking, and interrupts the skill that it is
// casting.
class Paralysis : public EffectBehaviour {
 public:
  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Throws the character away from a centre and lets it fly until the effect ends. Without a centre,
// the character is thrown away from the caster. If the centre has been destroyed, the character
// isn't thrown at all.
class Push : public EffectBehaviour, public engine::Tracked {
 public:
  // The speed to the side (x) and upwards (y).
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

// Colours the character while the effect lasts.
class Tint : public EffectBehaviour {
 public:
  explicit Tint(const ColorData& layer) : color(layer) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  ColorData color;
};

// Keeps enemies from choosing the character as a target.
class Unreachability : public EffectBehaviour {
 public:
  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Enables a component while the effect lasts, such as the after-images of a raging hero.
class Switch : public EffectBehaviour {
 public:
  explicit Switch(engine::Ref<engine::Component> switched) : component(switched) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  engine::Ref<engine::Component> component;
};

// Kills the character when the effect ends, no matter why it ends.
class KillAtEnd : public EffectBehaviour {
 public:
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Heals once, when the effect begins: by health points, or by a percentage of the maximum health.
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
