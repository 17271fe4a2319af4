#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/picture/animation/Animated.h"
#include "engine/picture/animation/AnimatorController.h"

namespace engine {

ENGINE_ENUM(AnimatorParameter, int, Bool, Int, Float, Trigger);

// Plays the states of a controller on its object and those below. Parameters move it from state to
// state; who asks for one that the controller lacks gets a warning, and nothing else happens.
// Switched off it stands still and goes on later; with its object it starts anew, with the triggers
// that were set meanwhile.
class Animator : public Component {
 public:
  Ref<AnimatorController> Controller() const { return controller; }
  void SetController(Ref<AnimatorController> newController);
  // Where the states find their clips by short names.
  Ref<ClipSet> Clips() const { return clips; }
  void SetClips(Ref<ClipSet> newClips);

  void SetBool(std::string_view name, bool value) { Set(name, AnimatorParameter::Bool, value); }
  void SetInt(std::string_view name, int value) { Set(name, AnimatorParameter::Int, value); }
  void SetFloat(std::string_view name, float value) { Set(name, AnimatorParameter::Float, value); }
  // Stays set until a change of state takes it.
  void SetTrigger(std::string_view name) { Set(name, AnimatorParameter::Trigger, 1); }
  void ResetTrigger(std::string_view name) { Set(name, AnimatorParameter::Trigger, 0); }
  // 0 for a name that doesn't exist.
  double Get(std::string_view name);
  std::vector<std::string> Parameters(AnimatorParameter kind);

  // Goes to a state at once, on the layer that has it. "from" is a share of its length.
  void Play(std::string_view state, float from = 0);
  // For so many seconds no clip tells this event: it takes its time on the way there.
  void Delay(std::string_view event, float seconds);
  // Starts all layers anew. Triggers are forgotten, other parameters keep their values.
  void Rebind();
  bool IsIn(std::string_view state) const;

  float speed = 1;
  AnimationClock clock = AnimationClock::Game;

  // An event of a clip, by its name.
  Event<const std::string&> Told;

  static void Describe(Description<Animator>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Parameter {
    AnimatorParameter kind;
    double value;
  };
  // What plays on one of the controller's layers.
  struct Playing {
    const AnimatorController::Layer* layer;
    std::string_view name;
    const AnimatorController::State* state = nullptr;
    Ref<SpriteClip> clip;
    double time = 0;
    double toldUntil = 0;
    float length = 0;
    bool loops = false;
    // Whether it came to its end, or to the end of a round, since that moment.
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
  // How far it may go on, of what it would in so many seconds.
  double Delayed(const Playing& playing, double step, float passed) const;
  // The first that may be taken now, null when there is none. Takes its triggers.
  const AnimatorController::Transition* Choose(
      const std::vector<AnimatorController::Transition>& transitions, const Playing& playing,
      double before, bool fromAny);
  bool Holds(const AnimatorController::Condition& condition) const;

  Ref<AnimatorController> controller;
  Ref<ClipSet> clips;
  // What content does at the clips' events.
  std::map<std::string, AuthoredEvent<>> events;
  std::map<std::string, Parameter, std::less<>> parameters;
  std::vector<Playing> layers;
  std::set<std::string, std::less<>> warned;
  bool startsAnew = true;
  std::string delayedEvent;
  float delayLeft = 0;
};

}  // namespace engine
