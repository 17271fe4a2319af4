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

// The effects that act on one character now, those of higher order first.
class Effectable : public engine::Tracked {
 public:
  explicit Effectable(Character& effectsOwner);

  // The effect, now active, or null: the target may be immune, a stronger one may be there, it may
  // have become a stack of another, or have done its work at once.
  Effect* TryApplyEffect(std::shared_ptr<Effect> effect, Character* caster = nullptr);
  void ApplyEffects(Character* caster, const std::vector<std::shared_ptr<Effect>>& effects);

  void Update(float delta);

  // At once; all others below end with the next update.
  void RemoveEffect(const Effect& effect);
  void RemoveEffects(const std::function<bool(const Effect&)>& matches);
  void RemoveEffectsWithTag(const Effect::Tag& tag);
  template <class T>
  void RemoveEffectsOfType() {
    RemoveEffects([](const Effect& effect) { return dynamic_cast<const T*>(&effect) != nullptr; });
  }
  // The last ones of the list.
  void RemoveNegativeEffects(int amount);
  void RemoveAllNegativeEffects() { RemoveNegativeEffects(INT32_MAX); }

  bool HasEffect(const std::function<bool(const Effect&)>& matches) const;
  // The first that isn't finished; null when there is none.
  template <class T>
  T* GetEffectOfType() const {
    for (const auto& effect : activeEffects) {
      if (auto* found = dynamic_cast<T*>(effect.get()); found && !found->IsFinished()) return found;
    }
    return nullptr;
  }

  std::span<const std::shared_ptr<Effect>> ActiveEffects() const { return activeEffects; }

  // Control effects count here while they last.
  void IncrementImmobility() { ++immobilityCount; }
  void DecrementImmobility() { --immobilityCount; }
  void IncrementUnarming() { ++unarmingCount; }
  void DecrementUnarming() { --unarmingCount; }
  bool Immobilized() const { return immobilityCount > 0; }
  bool Unarmed() const { return unarmingCount > 0; }

  // A component that is on as long as one effect wants it.
  void SwitchOn(engine::Component& component);
  void SwitchOff(engine::Component& component);

  engine::Event<Effect&> EffectAddedEvent;
  engine::Event<Effect&> EffectRemovedEvent;
  engine::Event<> EffectsChangedEvent;

 private:
  bool HideWhenCovered(const Effect& effect);
  bool StacksOnto(const Effect& effect);
  void RemoveAt(std::size_t index);
  void OnDeath(Character& dead);

  Character& owner;
  std::vector<std::shared_ptr<Effect>> activeEffects;
  int immobilityCount = 0;
  int unarmingCount = 0;
  std::vector<engine::Ref<engine::Component>> switchedOn;  // once for each effect
};

}  // namespace game
