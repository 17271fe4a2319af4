/*
 * Decides whether a new effect is refused, replaces others, adds a stack or becomes active, and
 * then drives the active effects. There are two ways to end one: RemoveAt terminates it
 * immediately and raises the events, while the bulk functions only set its duration to zero and
 * leave the removal to the next Update. Hooks and behaviours can change activeEffects while it is
 * being worked on, so the code here holds its own shared pointers and looks effects up again
 * before removing them.
 */
#include "game/effects/status/Effectable.h"

#include <algorithm>
#include <utility>

#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/collections/Lists.h"

namespace game {

Effectable::Effectable(Character& effectsOwner) : owner(effectsOwner) {
  owner.Stats().health.SelfDeathEvent.Add(this, &Effectable::OnDeath);
}

// The refusals come before Initialize, so a refused effect never touches its target. Replacing
// comes before stacking and may already have ended other effects.
Effect* Effectable::TryApplyEffect(std::shared_ptr<Effect> effect, Character* caster) {
  if (effect->IsControl() && owner.Stats().GetStatValue(StatName::EnemyControlDuration) <= 0) {
    return nullptr;
  }
  if (effect->RemoveOnDeath() && owner.Dead()) return nullptr;
  if (effect->HasTag(EffectTag::Single) && !TryReplaceSameKind(*effect)) return nullptr;
  if (effect->IsStackable() && StacksOnto(*effect)) return nullptr;

  effect->Initialize(owner, caster);
  // The effect has done its work in Initialize. It is terminated without entering the list, so no
  // event announces it.
  if (effect->DurationType() == DurationType::Auto && effect->CurrentDuration() == 0) {
    effect->Terminate();
    return nullptr;
  }
  AddSorted(activeEffects, effect,
            [](const auto& one, const auto& other) { return one->Order() > other->Order(); });
  EffectAddedEvent(*effect);
  return effect.get();
}

// Called for a new effect of a kind that a character can have only once at a time. Ends the active
// effects that the new one replaces. Returns false if an active effect wins, so that the new effect
// must not be applied.
bool Effectable::TryReplaceSameKind(const Effect& effect) {
  auto sameKind = [&effect](const auto& each) { return each->SameKind(effect); };
  if (effect.SingleResolution() == SingleResolution::Stronger) {
    const std::pair fresh(effect.Strength(), effect.BaseDuration());
    const auto outdoes = [&](const auto& each) {
      // Measures the time left on the scale of the base duration, so that stats which changed the
      // real duration don't distort the comparison. With a base of 4, a maximum of 2 and 1 left,
      // this gives 4 * 0.5 = 2.
      const float left = each->BaseDuration() * each->CoefDurationLeft();
      // Pairs compare strength first and time second. Strength 10 with 2 left loses to a new 10
      // with 3, but strength 12 with 1 left wins. In a full tie the new effect wins.
      return sameKind(each) && !each->IsFinished() && std::pair(each->Strength(), left) > fresh;
    };
    if (std::ranges::any_of(activeEffects, outdoes)) return false;
  }
  if (effect.SingleResolution() != SingleResolution::LongerDuration) {
    for (const auto& each : activeEffects) {
      if (sameKind(each)) each->ResetDuration();
    }
    return true;
  }
  auto last = std::find_if(activeEffects.rbegin(), activeEffects.rend(), sameKind);
  if (last == activeEffects.rend()) return true;
  const Effect& old = **last;
  // Here a tie goes to the old effect.
  if (effect.BaseDuration() <= old.BaseDuration() * old.CoefDurationLeft()) return false;
  // Turns the reverse iterator into an index. In a list of 4, a match at index 2 is 3 steps from
  // rend, and 3 - 1 = 2.
  RemoveAt(static_cast<std::size_t>(std::distance(last, activeEffects.rend()) - 1));
  return true;
}

bool Effectable::StacksOnto(const Effect& effect) {
  auto same = std::find_if(activeEffects.rbegin(), activeEffects.rend(),
                           [&effect](const auto& each) { return each->SameAs(effect); });
  return same != activeEffects.rend() && (*same)->TryAddStack();
}

void Effectable::ApplyEffects(Character* caster,
                              const std::vector<std::shared_ptr<Effect>>& effects) {
  for (const auto& effect : effects) TryApplyEffect(effect, caster);
}

void Effectable::Update(float delta) {
  if (activeEffects.empty()) return;
  // Going backwards, the removal of the current effect doesn't shift those still to be visited.
  for (std::size_t i = activeEffects.size(); i-- > 0;) {
    // The update of the previous effect may have ended several effects. Then the list is shorter
    // now, and the index lies past its end.
    if (i >= activeEffects.size()) continue;
    // The copy keeps the effect alive if its own update takes it off the list. RemoveEffect then
    // finds nothing, so Terminate isn't called twice.
    auto effect = activeEffects[i];
    effect->Update(delta);
    if (effect->IsFinished()) RemoveEffect(*effect);
  }
  EffectsChangedEvent();
}

void Effectable::RemoveEffect(const Effect& effect) {
  auto found = std::ranges::find(activeEffects, &effect, &std::shared_ptr<Effect>::get);
  if (found != activeEffects.end()) {
    RemoveAt(static_cast<std::size_t>(found - activeEffects.begin()));
  }
}

void Effectable::RemoveAt(std::size_t index) {
  auto effect = activeEffects[index];
  effect->Terminate();
  // Erases by pointer, since the hooks run by Terminate may have moved the entry away from index.
  // The local copy keeps the effect alive for the event, whose listeners see it without a target.
  std::erase(activeEffects, effect);
  EffectRemovedEvent(*effect);
  EffectsChangedEvent();
}

void Effectable::RemoveEffects(const std::function<bool(const Effect&)>& matches) {
  // Only durations change here, so the list stays intact during the loop.
  for (const auto& effect : activeEffects) {
    if (matches(*effect)) effect->ResetDuration();
  }
}

void Effectable::RemoveEffectsWithTag(const Effect::Tag& tag) {
  RemoveEffects([&tag](const Effect& effect) { return effect.HasTag(tag); });
}

void Effectable::RemoveNegativeEffects(int amount) {
  for (std::size_t i = activeEffects.size(); i-- > 0 && amount > 0;) {
    if (!activeEffects[i]->IsNegative()) continue;
    activeEffects[i]->ResetDuration();
    --amount;
  }
}

bool Effectable::HasEffect(const std::function<bool(const Effect&)>& matches) const {
  return std::ranges::any_of(activeEffects,
                             [&matches](const auto& each) { return matches(*each); });
}

void Effectable::SwitchOn(engine::Component& component) {
  switchedOn.push_back(&component);
  component.SetEnabled(true);
}

void Effectable::SwitchOff(engine::Component& component) {
  RemoveFirst(switchedOn, engine::Ref(&component));
  // With two effects using the component there are two entries. The first SwitchOff leaves one and
  // the component stays on; the second disables it.
  if (!std::ranges::count(switchedOn, &component)) component.SetEnabled(false);
}

void Effectable::OnDeath(Character&) {
  RemoveEffects([](const Effect& effect) { return effect.RemoveOnDeath(); });
}

}  // namespace game
