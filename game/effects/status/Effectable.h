#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/effects/status/Effect.h"

namespace game {

// Holds the effects that act on one character. Those with a higher sorting order come first.
class Effectable : public engine::Tracked {
 public:
  explicit Effectable(Character& effectsOwner);

  // Returns the effect if it is active now. Returns null in these cases:
  // - The target refuses the effect, for example because it is immune or already has a stronger
  //   one.
  // - The effect has only added a stack to an effect that was already active.
  // - The effect has no duration. It has done its work at once, and is over.
  Effect* TryApplyEffect(std::shared_ptr<Effect> effect, Character* caster = nullptr);
  void ApplyEffects(Character* caster, const std::vector<std::shared_ptr<Effect>>& effects);

  void Update(float delta);

  // Ends the effect at once. The functions below end effects with the next update.
  void RemoveEffect(const Effect& effect);
  void RemoveEffects(const std::function<bool(const Effect&)>& matches);
  void RemoveEffectsWithTag(const Effect::Tag& tag);
  template <class T>
  void RemoveEffectsOfType() {
    RemoveEffects([](const Effect& effect) { return dynamic_cast<const T*>(&effect) != nullptr; });
  }
  // Ends up to this many negative effects, beginning at the end of ActiveEffects.
  void RemoveNegativeEffects(int amount);
  void RemoveAllNegativeEffects() { RemoveNegativeEffects(INT32_MAX); }

  bool HasEffect(const std::function<bool(const Effect&)>& matches) const;
  // Returns the first effect of this class that isn't finished. Null when there is none.
  template <class T>
  T* GetEffectOfType() const {
    for (const auto& effect : activeEffects) {
      if (auto* found = dynamic_cast<T*>(effect.get()); found && !found->IsFinished()) return found;
    }
    return nullptr;
  }

  std::span<const std::shared_ptr<Effect>> ActiveEffects() const { return activeEffects; }

  // These functions count the effects that keep the character from moving or attacking at the
  // moment.
  void IncrementImmobility() { ++immobilityCount; }
  void DecrementImmobility() { --immobilityCount; }
  void IncrementUnarming() { ++unarmingCount; }
  void DecrementUnarming() { --unarmingCount; }
  bool Immobilized() const { return immobilityCount > 0; }
  bool Unarmed() const { return unarmingCount > 0; }

  // Keeps a component enabled as long as at least one effect needs it. Each effect that calls
  // SwitchOn has to call SwitchOff when it ends.
  void SwitchOn(engine::Component& component);
  void SwitchOff(engine::Component& component);

  engine::Event<Effect&> EffectAddedEvent;
  engine::Event<Effect&> EffectRemovedEvent;
  engine::Event<> EffectsChangedEvent;

 private:
  bool TryReplaceSameKind(const Effect& effect);
  bool StacksOnto(const Effect& effect);
  void RemoveAt(std::size_t index);
  void OnDeath(Character& dead);

  Character& owner;
  std::vector<std::shared_ptr<Effect>> activeEffects;
  int immobilityCount = 0;
  int unarmingCount = 0;
  // Contains a component once for each effect that needs it.
  std::vector<engine::Ref<engine::Component>> switchedOn;
};

}  // namespace game
