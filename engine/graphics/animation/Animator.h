#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/graphics/animation/Animated.h"
#include "engine/graphics/animation/AnimatorController.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

ENGINE_ENUM(AnimatorParameter, int, Bool, Int, Float, Trigger);

// Plays the states of an AnimatorController: shows the clip of the current state on its object, and
// changes the object and its children by the state's curves. The parameters decide when the
// animator changes to another state. Setting a parameter that the controller doesn't have only logs
// a warning.
//
// Disabling the component pauses the animation. After its object was inactive, the animation starts
// anew, and triggers that were set in the meantime take effect.
class Animator : public Component {
 public:
  Ref<AnimatorController> Controller() const { return controller; }
  void SetController(Ref<AnimatorController> newController);
  // The set in which the states look up their clips by name.
  Ref<ClipSet> Clips() const { return clips; }
  void SetClips(Ref<ClipSet> newClips);

  void SetBool(std::string_view name, bool value) { Set(name, AnimatorParameter::Bool, value); }
  void SetInt(std::string_view name, int value) { Set(name, AnimatorParameter::Int, value); }
  void SetFloat(std::string_view name, float value) { Set(name, AnimatorParameter::Float, value); }
  // The trigger stays set until a transition uses it.
  void SetTrigger(std::string_view name) { Set(name, AnimatorParameter::Trigger, 1); }
  void ResetTrigger(std::string_view name) { Set(name, AnimatorParameter::Trigger, 0); }
  // The value of a parameter. 0 if there is no parameter with this name.
  double Get(std::string_view name);
  std::vector<std::string> Parameters(AnimatorParameter kind);

  // Starts a state at once, on the layer that has it. "from" is where the animation begins, from 0
  // to 1 of its length.
  void Play(std::string_view state, float from = 0);
  // Delays an event of the current clip, such as "Hit" when an attack hits: it happens no sooner
  // than in this many seconds. Until then the clip is played more slowly.
  void Delay(std::string_view event, float seconds);
  // Restarts all layers and resets all triggers. Other parameters keep their values.
  void Rebind();
  bool IsIn(std::string_view state) const;

  float speed = 1;
  AnimationClock clock = AnimationClock::Game;

  // Raised at each event of a clip, with the event's name.
  Event<const std::string&> EventReached;

  static void Describe(Description<Animator>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Parameter {
    AnimatorParameter kind;
    double value;
  };
  // What one layer of the controller is playing.
  struct Playing {
    const AnimatorController::Layer* layer;
    std::string_view name;
    const AnimatorController::State* state = nullptr;
    Ref<SpriteClip> clip;
    double time = 0;
    double eventsRaisedUntil = 0;
    float length = 0;
    bool loops = false;
    // If the animation loops: whether a round has ended since the time "since". Otherwise: whether
    // the animation has ended.
    bool Ended(double since) const;
  };

  void Set(std::string_view name, AnimatorParameter kind, double value);
  void PlayFromStart(const std::string& state) { Play(state); }
  void SetTriggerByName(const std::string& name) { SetTrigger(name); }
  void SetUp();
  void ForgetTriggers();
  void Restart();
  void Advance();
  void Enter(Playing& playing, std::string_view name, float from = 0);
  void Show(const Playing& playing) const;
  // How far the clip moves on in this frame: by "step", or by less while Delay holds back one of
  // its events. "passed" is the length of the frame in seconds.
  double Delayed(const Playing& playing, double step, float passed) const;
  // Returns the first transition whose conditions hold, and resets the triggers that it used. Null
  // if there is none. "before" is the animation's time before this frame.
  const AnimatorController::Transition* Choose(
      const std::vector<AnimatorController::Transition>& transitions, const Playing& playing,
      double before, bool fromAny);
  bool Holds(const AnimatorController::Condition& condition) const;

  Ref<AnimatorController> controller;
  Ref<ClipSet> clips;
  // Actions that content files attach to the events of clips, by the names of these events.
  std::map<std::string, AuthoredEvent<>> events;
  std::map<std::string, Parameter, std::less<>> parameters;
  std::vector<Playing> layers;
  std::set<std::string, std::less<>> warned;
  bool startsAnew = true;
  std::string delayedEvent;
  float delayLeft = 0;
};

}  // namespace engine
