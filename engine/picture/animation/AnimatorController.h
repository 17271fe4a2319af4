#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "engine/picture/animation/AnimationCurve.h"
#include "engine/picture/animation/SpriteClip.h"

namespace engine {

class Reader;

// What a curve of a state moves. Places, turns and sizes are the object's own, below its parent.
ENGINE_ENUM(AnimatedValue, int, X, Y, Rotation, Scale, ScaleX, ScaleY, Alpha, Active);

// How something moves from one animation to the next, shared by all who move alike:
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
// A condition is a switch or trigger, "not" a switch, or a number compared: "VelocityY > 10", with
// one of < <= = >= >.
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
    // All must hold.
    std::vector<Condition> when;
    // Not before the animation came to its end; one that loops, to the end of a round.
    bool atEnd = false;

    static void Describe(Description<Transition>& transition);
  };
  struct Curve {
    std::string on;  // a path below the animator's object; empty for itself
    AnimatedValue value = AnimatedValue::Alpha;
    AnimationCurve keys;

    static void Describe(Description<Curve>& curve);
  };
  struct State {
    // A clip of the animator's own set, by its short name. Who lacks it keeps the picture he has.
    std::string play;
    // Or one for all.
    Ref<SpriteClip> clip;
    std::vector<Curve> curves;
    // Without a clip to say it.
    bool loop = false;
    float speed = 1;
    // A number that multiplies it.
    std::string speedBy;
    // The first that holds is taken.
    std::vector<Transition> next;

    static void Describe(Description<State>& state);
  };
  struct Layer {
    std::string start;
    std::map<std::string, State> states;
    // Looked at before those of the state.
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
