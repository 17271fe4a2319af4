#pragma once

#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/content/Template.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class Character;
class EffectBehaviour;
class WorldEffect;

ENGINE_ENUM(EffectTag, int, Negative, Control, Single, IgnorePartialResist);
// Auto: the effect ends after its duration. Manual: time doesn't run for the effect, so it lasts
// until code ends it, for example with ResetDuration.
ENGINE_ENUM(DurationType, int, Auto, Manual);
// A character can have only one effect of a kind if the effects have EffectTag::Single. When a
// second one comes, SingleResolution decides which of the two stays:
// - Newer: the second one.
// - LongerDuration: the one that lasts longer.
// - Stronger: the stronger one. If both are equally strong, the one that lasts longer.
ENGINE_ENUM(SingleResolution, int, Newer, LongerDuration, Stronger);

// An effect acts on a character for a while: a poison, a blessing, a stun. Configure it first, then
// apply it through the character's Effectable, which owns it until it ends. The same object can be
// applied again afterwards, but not while it is active.
class Effect : public engine::Tracked {
 public:
  // A tag by which effects can be found: an EffectTag, to which the rules of the game react, or any
  // text.
  using Tag = std::variant<EffectTag, std::string>;

  Effect();
  virtual ~Effect();

  Effect& SetStackable(int stackLimit);
  Effect& SetIdentifier(int id);
  Effect& SetDurationType(game::DurationType type);
  // Effects with a higher order come first in Effectable::ActiveEffects.
  Effect& SetSortingOrder(int sortingOrder);
  Effect& SetIcon(engine::Ref<engine::Sprite> sprite);
  Effect& SetBackground(engine::Ref<engine::Sprite> sprite);
  Effect& SetDuration(float duration);
  Effect& AddBehaviour(std::unique_ptr<EffectBehaviour> behaviour);
  Effect& AddTag(Tag tag);
  // An object that is shown on the target while the effect lasts, such as flames.
  Effect& SetVisualEffectTemplate(engine::TemplateOf<WorldEffect> visual);

  // Only Effectable calls Initialize, Terminate and Update.
  void Initialize(Character& newTarget, Character* newCaster);
  void Terminate();
  void Update(float delta);

  bool TryAddStack();
  bool TryRemoveStack();
  // Whether both effects are of the same kind, no matter how strong they are.
  virtual bool SameKind(const Effect& other) const;
  // Whether applying the other effect only adds a stack to this one.
  bool SameAs(const Effect& other) const;
  bool HasTag(const Tag& tag) const;

  // Ends the effect with the next update.
  void ResetDuration() { currentDuration = 0; }
  void RemoveDuration(float seconds);
  void RefreshDuration();

  virtual game::SingleResolution SingleResolution() const { return game::SingleResolution::Newer; }
  virtual float Strength() const { return 0; }
  virtual bool RemoveOnDeath() const { return false; }

  Character* Target() const { return target.Get(); }
  engine::Ref<engine::Sprite> Icon() const { return icon; }
  engine::Ref<engine::Sprite> Background() const { return background; }
  game::DurationType DurationType() const { return durationType; }
  float BaseDuration() const { return baseDuration; }
  float CurrentDuration() const { return currentDuration; }
  float MaxDuration() const { return maxDuration; }
  float CoefDurationLeft() const { return currentDuration / maxDuration; }
  int CurrentStacks() const { return currentStacks; }
  bool IsFinished() const { return currentDuration <= 0; }
  bool IsStackable() const { return isStackable; }
  bool IsControl() const { return HasTag(EffectTag::Control); }
  bool IsNegative() const { return HasTag(EffectTag::Negative); }
  std::optional<int> Identifier() const { return identifier; }
  bool Initialized() const { return initialized; }
  int Order() const { return order; }

 protected:
  virtual void OnInitialize(Character& /*target*/, Character* /*caster*/) {}
  virtual void OnTerminate(Character& /*target*/, Character* /*caster*/) {}
  virtual void OnUpdate(float /*delta*/) {}
  virtual void OnStackAdded() {}
  virtual void OnStackRemoved() {}
  // A subclass with members of its own compares them here. Two effects for which this returns false
  // don't stack.
  virtual bool SameAsAdditive(const Effect& /*other*/) const { return true; }

 private:
  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Sprite> background;
  engine::TemplateOf<WorldEffect> visualEffectTemplate;
  engine::Ref<WorldEffect> visualEffect;
  engine::Ref<Character> target;
  engine::Ref<Character> caster;
  game::DurationType durationType = game::DurationType::Auto;
  float baseDuration = 0;
  float currentDuration = 0;
  float maxDuration = 0;
  bool isStackable = false;
  int currentStacks = 0;
  int maxStacks = 0;
  int order = 0;
  std::vector<std::unique_ptr<EffectBehaviour>> behaviours;
  std::vector<Tag> tags;
  std::optional<int> identifier;
  bool initialized = false;
};

}  // namespace game
