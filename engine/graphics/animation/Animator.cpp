/*
 * Runs the state machine of a controller, frame by frame while the component is enabled. In each
 * frame, Advance moves the time of each layer on, collects the clip's events, follows transitions,
 * shows the result and raises the events last. Enter is the one way into a state, for restarts,
 * Play and transitions alike. Parameters are shared by all layers. Layers and parameters are built
 * from the controller by SetUp, and have to be dropped when the controller changes.
 */
#include "engine/graphics/animation/Animator.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(Animator);

void Animator::Describe(Description<Animator>& description) {
  // Controller and clips go through their setters, because a running animator has to restart when
  // they change. The fields are looked at anew in each frame, so they can be set directly.
  description.Property("controller", &Animator::Controller, &Animator::SetController)
      .Property("clips", &Animator::Clips, &Animator::SetClips)
      .Field("speed", &Animator::speed)
      .Field("clock", &Animator::clock)
      .Field("events", &Animator::events)
      .Method("Play", &Animator::PlayFromStart)
      .Method("SetTrigger", &Animator::SetTriggerByName)
      .Method("Rebind", &Animator::Rebind);
}

void Animator::SetController(Ref<AnimatorController> newController) {
  controller = newController;
  // The layers point into the old controller, so they must go together with its parameters. SetUp
  // fills both again, but only while both are empty.
  parameters.clear();
  layers.clear();
  if (IsRunning()) Rebind();
}

void Animator::SetClips(Ref<ClipSet> newClips) {
  clips = newClips;
  // A state looks up its clip only when it is entered, so the new set has no effect on the current
  // states without a restart.
  if (IsRunning()) Rebind();
}

void Animator::OnEnable() {
  World().Animate.Add(this, &Animator::Advance);
  // True at the first start and after the object was inactive. Restart, unlike Rebind, leaves the
  // triggers alone, so that those set while the object was inactive still count.
  if (std::exchange(startsAnew, false)) Restart();
}

void Animator::OnDisable() {
  World().Animate.Remove(this, &Animator::Advance);
  // Tells an inactive object from a component that was merely disabled, which goes on later where
  // it stopped. Old triggers are cleared here and not in OnEnable, which would also lose the ones
  // set in between.
  startsAnew = !Object().IsActive();
  if (startsAnew) ForgetTriggers();
}

// Reads parameters and layers from the controller. Called only when they are needed, because the
// controller's own file may not be read yet when the animator gets it.
void Animator::SetUp() {
  // Once something has been read, later calls must not overwrite parameters that were changed
  // since with the controller's initial values.
  if (!controller || !parameters.empty() || !layers.empty()) return;
  for (const auto& [name, value] : controller->bools) {
    parameters[name] = {AnimatorParameter::Bool, double(value)};
  }
  for (const auto& [name, value] : controller->ints) {
    parameters[name] = {AnimatorParameter::Int, double(value)};
  }
  for (const auto& [name, value] : controller->floats) {
    parameters[name] = {AnimatorParameter::Float, value};
  }
  for (const std::string& name : controller->triggers) {
    parameters[name] = {AnimatorParameter::Trigger, 0};
  }
  // The state is null until Enter finds one. Advance skips such a layer.
  for (const auto& layer : controller->layers) layers.push_back({&layer, {}});
}

void Animator::Rebind() {
  ForgetTriggers();
  Restart();
}

void Animator::ForgetTriggers() {
  for (auto& [name, parameter] : parameters) {
    if (parameter.kind == AnimatorParameter::Trigger) parameter.value = 0;
  }
}

void Animator::Restart() {
  SetUp();
  for (Playing& playing : layers) Enter(playing, playing.layer->start);
}

void Animator::Set(std::string_view name, AnimatorParameter kind, double value) {
  SetUp();
  auto found = parameters.find(name);
  // The kind has to match as well: SetInt on a float parameter only warns. Each name is logged
  // once, and Play shares this memory of names.
  if (found != parameters.end() && found->second.kind == kind) {
    found->second.value = value;
  } else if (warned.emplace(name).second) {
    LogWarning("the animator of \"" + Object().name + "\" has no " + std::string(NameOf(kind)) +
               " \"" + std::string(name) + "\"");
  }
}

double Animator::Get(std::string_view name) {
  SetUp();
  auto found = parameters.find(name);
  return found == parameters.end() ? 0 : found->second.value;
}

std::vector<std::string> Animator::Parameters(AnimatorParameter kind) {
  SetUp();
  std::vector<std::string> names;
  for (const auto& [name, parameter] : parameters) {
    if (parameter.kind == kind) names.push_back(name);
  }
  return names;
}

void Animator::Play(std::string_view state, float from) {
  SetUp();
  for (Playing& playing : layers) {
    // Only the first layer that has the state changes, the others play on. If the state is already
    // playing, it starts again.
    if (playing.layer->states.contains(std::string(state))) return Enter(playing, state, from);
  }
  if (warned.emplace(state).second) {
    LogWarning("the animator of \"" + Object().name + "\" has no state \"" + std::string(state) +
               "\"");
  }
}

void Animator::Delay(std::string_view event, float seconds) {
  delayedEvent = event;
  delayLeft = seconds;
}

double Animator::Delayed(const Playing& playing, double step, float passed) const {
  // If the delay ends within this frame, the clip moves normally. This also keeps the divisor
  // below above zero.
  if (!playing.clip || delayLeft <= passed) return step;
  const auto event = playing.clip->TimeOf(delayedEvent);
  // The time keeps growing over the rounds of a loop, so once it is past the event's time, nothing
  // is held back any more.
  if (!event || *event <= playing.time) return step;
  // Spreads the way to the event over the rest of the delay. With the event 0.3 s ahead, 0.6 s of
  // delay left and a frame of 0.1 s, the clip moves by 0.3 * 0.1 / 0.6 = 0.05 s. The minimum
  // ensures that a delay never speeds the clip up.
  return std::min(step, (*event - playing.time) * passed / delayLeft);
}

bool Animator::IsIn(std::string_view state) const {
  return std::ranges::any_of(layers, [state](const Playing& each) { return each.name == state; });
}

void Animator::Enter(Playing& playing, std::string_view name, float from) {
  auto found = playing.layer->states.find(std::string(name));
  if (found == playing.layer->states.end()) return;
  // The name is a view of the key in the controller's map, not of the argument, which may be gone
  // after the call.
  playing.name = found->first;
  playing.state = &found->second;
  playing.clip = playing.state->clip;
  if (!playing.clip && clips) playing.clip = clips->Find(playing.state->play);
  playing.length = playing.clip ? playing.clip->Length() : 0;
  // Without a clip, the state lasts until the last key of its longest curve.
  if (!playing.clip) {
    for (const auto& curve : playing.state->curves) {
      playing.length = std::max(playing.length, curve.keys.Length());
    }
  }
  playing.loops = playing.clip ? playing.clip->loop : playing.state->loop;
  playing.time = from * playing.length;
  // A start at 0 looks for events from -1 on, so that one at time 0 is raised too. A start at 0.5
  // of a 2 s clip skips the events of the first second.
  playing.eventsRaisedUntil = from > 0 ? playing.time : -1;
  Show(playing);
}

void Animator::Show(const Playing& playing) const {
  if (playing.clip) {
    if (auto* shown = Object().Get<IShowsSprite>()) {
      shown->SetSprite(playing.clip->SpriteAt(playing.time));
    }
  }
  // A curve stays at its last value, so loops are wrapped here: 2.5 s into a loop of 1 s, the
  // curves are read at 0.5 s.
  auto time = static_cast<float>(playing.loops && playing.length > 0
                                     ? std::fmod(playing.time, double(playing.length))
                                     : playing.time);
  for (const auto& curve : playing.state->curves) {
    SceneObject* object = curve.on.empty() ? &Object() : Object().Find(curve.on);
    if (!object) continue;
    float value = curve.keys.At(time);
    // Read again for each curve, so that an X curve and a Y curve on the same object don't undo
    // each other.
    Vector2 position = object->LocalPosition();
    Vector2 scale = object->LocalScale();
    switch (curve.value) {
      case AnimatedValue::X:
        object->SetLocalPosition({value, position.y});
        break;
      case AnimatedValue::Y:
        object->SetLocalPosition({position.x, value});
        break;
      case AnimatedValue::Rotation:
        object->SetLocalRotation(value);
        break;
      case AnimatedValue::Scale:
        object->SetLocalScale({value, value});
        break;
      case AnimatedValue::ScaleX:
        object->SetLocalScale({value, scale.y});
        break;
      case AnimatedValue::ScaleY:
        object->SetLocalScale({scale.x, value});
        break;
      case AnimatedValue::Alpha:
        if (auto* fading = object->Get<IFades>()) fading->SetAlpha(value);
        break;
      case AnimatedValue::Active:
        // Curves are interpolated, so the middle decides: with keys from 0 to 1 over one second,
        // the object becomes active just after 0.5 s.
        object->SetActive(value > 0.5f);
        break;
    }
  }
}

void Animator::Advance() {
  const Clock& clocks = Time();
  float passed = clock == AnimationClock::Real ? clocks.RealDelta() : clocks.Delta();
  // While the chosen clock stands still, transitions wait too, and triggers stay set.
  if (passed <= 0 || !controller) return;
  std::vector<std::string> reached;
  for (Playing& playing : layers) {
    if (!playing.state) continue;
    double before = playing.time;
    double pace = playing.state->speed * speed;
    if (!playing.state->speedBy.empty()) pace *= Get(playing.state->speedBy);
    // A negative pace holds the animation still instead of playing it backwards. State speed 2,
    // animator speed 0.5 and a "speedBy" parameter of 1.5 give a pace of 1.5, so a frame of 0.1 s
    // moves the time by 0.15 s.
    playing.time += Delayed(playing, passed * std::max(pace, 0.0), passed);
    if (playing.clip) {
      // Collected before the transitions, so that events reached in this frame aren't lost when
      // the state is left.
      for (auto& name : playing.clip->EventsBetween(playing.eventsRaisedUntil, playing.time)) {
        reached.push_back(std::move(name));
      }
      playing.eventsRaisedUntil = playing.time;
    }
    // Allow several changes per frame, because a state may lead on to the next one at once. The
    // limit prevents an endless loop if states lead to each other in a circle.
    constexpr int maxChanges = 8;
    for (int i = 0; i < maxChanges; ++i) {
      auto* next = Choose(playing.layer->fromAny, playing, before, true);
      if (!next) next = Choose(playing.state->next, playing, before, false);
      if (!next) break;
      Enter(playing, next->to);
      before = 0;
    }
    Show(playing);
  }
  // The delay runs down with the clock, whatever the pace of the layers.
  delayLeft = std::max(delayLeft - passed, 0.0f);
  // Raised only after the loop over the layers, because a handler may call Play or SetController,
  // which change the layers.
  for (const std::string& name : reached) {
    EventReached(name);
    if (auto authored = events.find(name); authored != events.end()) authored->second();
  }
}

bool Animator::Playing::Ended(double since) const {
  // Without a length, the animation counts as ended at once, which also avoids a division by zero.
  if (!loops || length <= 0) return time >= length;
  // Compares the numbers of completed rounds. In a loop of 0.5 s, a frame from 0.9 to 1.1 ends a
  // round, because floor(2.2) is more than floor(1.8).
  return std::floor(time / length) > std::floor(since / length);
}

const AnimatorController::Transition* Animator::Choose(
    const std::vector<AnimatorController::Transition>& transitions, const Playing& playing,
    double before, bool fromAny) {
  for (const auto& transition : transitions) {
    if (transition.atEnd && !playing.Ended(before)) continue;
    // Holds is false for an unknown parameter, so the lookups below, which don't check their
    // result, always find one.
    if (!std::ranges::all_of(transition.when, [this](const auto& c) { return Holds(c); })) continue;
    bool takesTrigger = false;
    for (const auto& condition : transition.when) {
      takesTrigger |=
          parameters.find(condition.parameter)->second.kind == AnimatorParameter::Trigger;
    }
    // Only a trigger may restart the current state: a bool that stays true would do so in every
    // frame.
    if (fromAny && transition.to == playing.name && !takesTrigger) continue;
    // Triggers are used up only now that the transition is certain. Layers that come later in the
    // same frame no longer see them.
    for (const auto& condition : transition.when) {
      Parameter& parameter = parameters.find(condition.parameter)->second;
      if (parameter.kind == AnimatorParameter::Trigger) parameter.value = 0;
    }
    return &transition;
  }
  return nullptr;
}

bool Animator::Holds(const AnimatorController::Condition& condition) const {
  using Test = AnimatorController::Condition::Test;
  auto found = parameters.find(condition.parameter);
  if (found == parameters.end()) return false;
  double value = found->second.value;
  switch (condition.test) {
    case Test::On:
      return value != 0;
    case Test::Off:
      return value == 0;
    case Test::Less:
      return value < condition.value;
    case Test::AtMost:
      return value <= condition.value;
    case Test::Equal:
      return value == condition.value;
    case Test::AtLeast:
      return value >= condition.value;
    case Test::Greater:
      return value > condition.value;
  }
  return false;
}

}  // namespace engine
