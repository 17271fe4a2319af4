/*
 * Runs the life of one effect. The setters configure it and return the effect itself, so calls can
 * be chained. Initialize starts it on a target, Update lets its time run, and Terminate lets go of
 * the target, after which the object can be initialized again. Each stage calls the subclass hook
 * first and then the behaviours. Nothing here takes an effect off its character: running out of
 * time or stacks only brings currentDuration to zero, which IsFinished reports.
 */
#include "game/effects/status/Effect.h"

#include <algorithm>
#include <stdexcept>
#include <typeinfo>

#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/EffectBehaviour.h"
#include "game/effects/visuals/WorldEffect.h"

namespace game {

Effect::Effect() = default;
Effect::~Effect() = default;

Effect& Effect::SetStackable(int stackLimit) {
  isStackable = true;
  maxStacks = stackLimit;
  return *this;
}
Effect& Effect::SetIdentifier(int id) {
  identifier = id;
  return *this;
}
Effect& Effect::SetDurationType(game::DurationType type) {
  durationType = type;
  return *this;
}
Effect& Effect::SetSortingOrder(int sortingOrder) {
  order = sortingOrder;
  return *this;
}
Effect& Effect::SetIcon(engine::Ref<engine::Sprite> sprite) {
  icon = sprite;
  return *this;
}
Effect& Effect::SetBackground(engine::Ref<engine::Sprite> sprite) {
  background = sprite;
  return *this;
}
Effect& Effect::SetDuration(float duration) {
  baseDuration = duration;
  return *this;
}
Effect& Effect::AddBehaviour(std::unique_ptr<EffectBehaviour> behaviour) {
  behaviours.push_back(std::move(behaviour));
  return *this;
}
Effect& Effect::AddTag(Tag tag) {
  if (!HasTag(tag)) tags.push_back(std::move(tag));
  return *this;
}

Effect& Effect::SetVisualEffectTemplate(engine::TemplateOf<WorldEffect> visual) {
  visualEffectTemplate = visual;
  return *this;
}

bool Effect::HasTag(const Tag& tag) const { return std::ranges::find(tags, tag) != tags.end(); }

// With a base of 4, a caster bonus of 25 and a target value of 0.5, a control effect lasts 4 *
// 1.25 * 0.5 = 2.5. Other effects get their plain base duration.
void Effect::RefreshDuration() {
  maxDuration = baseDuration;
  if (IsControl()) {
    if (caster) {
      maxDuration *= 1 + caster->Stats().GetStatValue(StatName::IncreasedControlDuration) / 100;
    }
    float endured = target->Stats().GetStatValue(StatName::EnemyControlDuration);
    // IgnorePartialResist skips a factor such as 0.5, but a factor of 0 still leaves no duration
    // at all.
    if (endured == 0 || !HasTag(EffectTag::IgnorePartialResist)) maxDuration *= endured;
  }
  currentDuration = maxDuration;
}

void Effect::Initialize(Character& newTarget, Character* newCaster) {
  if (initialized) throw std::logic_error("This effect has been already initialized!");
  target = &newTarget;
  caster = newCaster;
  currentStacks = 1;
  // Target and caster have to be set before this, because the duration of a control effect depends
  // on their stats.
  RefreshDuration();
  if (visualEffectTemplate) {
    visualEffect = &PoolerV3::GetObject(visualEffectTemplate);
    visualEffect->SetTarget(newTarget);
  }
  OnInitialize(newTarget, newCaster);
  for (const auto& behaviour : behaviours) behaviour->Initialize(newTarget, newCaster);
  initialized = true;
}

void Effect::Terminate() {
  if (!initialized) {
    throw std::logic_error("This passive skill has NOT been initialized yet!");
  }
  initialized = false;
  if (visualEffect) visualEffect->Disable();
  visualEffect = nullptr;
  if (target) {
    OnTerminate(*target, caster.Get());
    for (const auto& behaviour : behaviours) behaviour->Terminate(*target, caster.Get());
  }
  // Cleared only after the hooks and behaviours have received both. The loop in Update stops when
  // it sees the null target.
  target = nullptr;
  caster = nullptr;
}

void Effect::Update(float delta) {
  OnUpdate(delta);
  if (durationType == game::DurationType::Auto) currentDuration -= delta;
  for (const auto& behaviour : behaviours) {
    // The previous behaviour may have ended this effect, for example by killing the target.
    if (!target) return;
    behaviour->Update(*target, caster.Get(), delta, currentStacks);
  }
}

// Returns true even at the limit, where only the duration starts anew: with maxStacks 3, a fourth
// application leaves 3 stacks.
bool Effect::TryAddStack() {
  if (currentStacks < maxStacks) {
    ++currentStacks;
    OnStackAdded();
    for (const auto& behaviour : behaviours) behaviour->AddStack(*target, caster.Get());
  }
  RefreshDuration();
  return true;
}

bool Effect::TryRemoveStack() {
  if (currentStacks <= 0) return false;
  --currentStacks;
  OnStackRemoved();
  for (const auto& behaviour : behaviours) behaviour->RemoveStack(*target, caster.Get());
  // This also finishes Manual effects, which Update never brings closer to their end.
  if (currentStacks == 0) currentDuration = 0;
  return true;
}

bool Effect::SameKind(const Effect& other) const { return typeid(*this) == typeid(other); }

bool Effect::SameAs(const Effect& other) const {
  if (!SameKind(other)) return false;
  // A shared identifier is enough, even if stack limits, durations or behaviours differ.
  if (identifier && identifier == other.identifier) return true;
  if (!isStackable || !other.isStackable || maxStacks != other.maxStacks ||
      baseDuration != other.baseDuration || behaviours.size() != other.behaviours.size()) {
    return false;
  }
  // Behaviours are compared by position, so the same ones in another order don't match. The size
  // check above keeps the index valid for both lists.
  for (std::size_t i = 0; i < behaviours.size(); ++i) {
    if (!behaviours[i]->SameAs(*other.behaviours[i])) return false;
  }
  return SameAsAdditive(other);
}

void Effect::RemoveDuration(float seconds) {
  currentDuration = std::max(currentDuration - seconds, 0.0f);
}

}  // namespace game
