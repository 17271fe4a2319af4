#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/graphics/animation/AnimationCurve.h"
#include "engine/graphics/animation/SpriteClip.h"
#include "engine/object/Ref.h"

namespace engine {

class Reader;

// The property of an object that a curve changes. Position, rotation and scale are relative to the
// object's parent.
ENGINE_ENUM(AnimatedValue, int, X, Y, Rotation, Scale, ScaleX, ScaleY, Alpha, Active);

// A state machine for animations. Figures with the same kinds of clips can share one controller. In
// content files:
//
//   {"$class": "AnimatorController",
//    "bools": {"IsWalking": false}, "floats": {"MoveSpeed": 1}, "triggers": ["Death"],
//    "layers": [{
//      "start": "Idle",
//      "states": {
//        "Idle": {"play": "stand", "next": [{"to": "Walk", "when": ["IsWalking"]}]},
//        "Walk": {"play": "walk", "speedBy": "MoveSpeed",
//                 "next": [{"to": "Idle", "when": ["not IsWalking"]}]},
//        "Dead": {"play": "die", "curves": [{"on": "Shadow", "value": "Alpha",
//                                            "keys": [[0, 1], [0.5, 0]]}]}},
//      "fromAny": [{"to": "Dead", "when": ["Death"]}]}]}
//
// There are three kinds of conditions:
//
//   "IsWalking"       the bool is true, or the trigger is set
//   "not IsWalking"   the bool is false; not for triggers
//   "VelocityY > 10"  compares a number, with <, <=, =, >= or >
class AnimatorController : public Asset {
 public:
  struct Condition {
    enum class Test { On, Off, Less, AtMost, Equal, AtLeast, Greater };
    std::string parameter;
    Test test = Test::On;
    double value = 0;
  };
  struct Transition {
    std::string to;
    // All of these conditions must hold.
    std::vector<Condition> when;
    // Whether to wait for the end of the animation, or of the current round if it loops.
    bool atEnd = false;

    static void Describe(Description<Transition>& transition);
  };
  struct Curve {
    // The path from the animator's object to one of its descendants. Empty for the animator's
    // object itself.
    std::string on;
    AnimatedValue value = AnimatedValue::Alpha;
    AnimationCurve keys;

    static void Describe(Description<Curve>& curve);
  };
  struct State {
    // The name of a clip in the animator's set of clips. If the set has no such clip, the object
    // keeps its sprite.
    std::string play;
    // A fixed clip, which is the same for all animators with this controller. If it is set, "play"
    // is ignored.
    Ref<SpriteClip> clip;
    std::vector<Curve> curves;
    // Whether the curves are repeated. Only for states without a clip: otherwise the clip decides.
    bool loop = false;
    float speed = 1;
    // The name of a float parameter by which the speed is multiplied. Empty for none.
    std::string speedBy;
    // Transitions to other states. The first one whose conditions hold is used.
    std::vector<Transition> next;

    static void Describe(Description<State>& state);
  };
  struct Layer {
    std::string start;
    std::map<std::string, State> states;
    // Transitions from all states of the layer. They are checked before those of the current state.
    std::vector<Transition> fromAny;

    static void Describe(Description<Layer>& layer);
  };

  std::map<std::string, bool> bools;
  std::map<std::string, int> ints;
  std::map<std::string, float> floats;
  std::vector<std::string> triggers;
  std::vector<Layer> layers;

  static void Describe(Description<AnimatorController>& description);

 private:
  void Check(const Reader& reader);
};

}  // namespace engine
