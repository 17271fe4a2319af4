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
// Manual: ends only when somebody sets its duration to 0.
ENGINE_ENUM(DurationType, int, Auto, Manual);
// How a new single effect meets one of its class: the newer wins, the one that lasts longer, or the
// stronger, and of equals the one that lasts longer.
ENGINE_ENUM(SingleResolution, int, Newer, LongerDuration, Stronger);

// Something that acts on a character for a while: a poison, a blessing, a stun. Set up first, then
// applied through the character's Effectable, which owns it until it ends. It can be applied again
// afterwards, but never while it is active.
class Effect : public engine::Tracked {
 public:
  // Marks to find effects by: what the rules know, or any text.
  using Tag = std::variant<EffectTag, std::string>;

  Effect();
  virtual ~Effect();

  Effect& SetStackable(int most);
  Effect& SetIdentifier(int id);
  Effect& SetDurationType(game::DurationType type);
  // Higher stands first.
  Effect& SetSortingOrder(int sortingOrder);
  Effect& SetIcon(engine::Ref<engine::Sprite> sprite);
  Effect& SetBackground(engine::Ref<engine::Sprite> sprite);
  Effect& SetDuration(float duration);
  Effect& AddBehaviour(std::unique_ptr<EffectBehaviour> behaviour);
  Effect& AddTag(Tag tag);
  // What shows on the target while the effect lasts.
  Effect& SetVisualEffectTemplate(engine::TemplateOf<WorldEffect> visual);

  // For Effectable only.
  void Initialize(Character& newTarget, Character* newCaster);
  void Terminate();
  void Update(float delta);

  bool TryAddStack();
  bool TryRemoveStack();
  // Whether the game takes both for the same effect, perhaps of another strength.
  virtual bool SameKind(const Effect& other) const;
  // Whether the other would only be one more stack of this.
  bool SameAs(const Effect& other) const;
  bool HasTag(const Tag& tag) const;

  // Ends it with the next update.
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
  // What else must be alike for two effects of this class to stack.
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
