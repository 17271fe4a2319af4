/*
 * Reads animation controllers from content files and checks that their names fit together. The
 * Describe functions bind the fields to their keys, while a condition is a short text that is
 * split into words. After reading, Check complains about states and parameters that don't exist,
 * but repairs nothing, so the code that plays a controller still has to cope with unknown names.
 */
#include "engine/graphics/animation/AnimatorController.h"

#include <sstream>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace engine {

// Reads conditions such as "Ground", "not Ground" and "VelocityY > 10".
template <>
struct Format<AnimatorController::Condition> {
  using Test = AnimatorController::Condition::Test;

  static void Read(const Reader& reader, AnimatorController::Condition& value) {
    static const std::map<std::string, Test> comparisons = {{"<", Test::Less},
                                                            {"<=", Test::AtMost},
                                                            {"=", Test::Equal},
                                                            {">=", Test::AtLeast},
                                                            {">", Test::Greater}};
    std::string text;
    if (!reader.Read(text)) return;
    std::istringstream words(text);
    // Numbers use a decimal point here, whatever the global locale says.
    words.imbue(std::locale::classic());
    words >> value.parameter;
    // Only the separate word "not" negates: "notGround" would be the name of a parameter.
    if (value.parameter == "not") {
      value.test = Test::Off;
      words >> value.parameter;
    }
    std::string comparison;
    // Without a second word, the test stays On or Off. "VelocityY > 10" falls into three words and
    // becomes Greater with the value 10. The spaces are needed: "VelocityY>10" is taken as one
    // long name.
    if (words >> comparison) {
      auto known = comparisons.find(comparison);
      // The number is read last, and only if the comparison is known and there was no "not", which
      // can't be combined with a comparison.
      if (known == comparisons.end() || value.test == Test::Off || !(words >> value.value)) {
        reader.Expected("a condition as \"Ground\", \"not Ground\" or \"VelocityY > 10\"");
        return;
      }
      value.test = known->second;
    }
  }
  static void Write(const AnimatorController::Condition&, Writer& writer) { writer.Null(); }
};

ENGINE_CLASS(AnimatorController);

void AnimatorController::Transition::Describe(Description<Transition>& transition) {
  transition.Field("to", &Transition::to)
      .Field("when", &Transition::when)
      .Field("atEnd", &Transition::atEnd);
}

void AnimatorController::Curve::Describe(Description<Curve>& curve) {
  curve.Field("on", &Curve::on).Field("value", &Curve::value).Field("keys", &Curve::keys);
}

void AnimatorController::State::Describe(Description<State>& state) {
  state.Field("play", &State::play)
      .Field("clip", &State::clip)
      .Field("curves", &State::curves)
      .Field("loop", &State::loop)
      .Field("speed", &State::speed)
      .Field("speedBy", &State::speedBy)
      .Field("next", &State::next);
}

void AnimatorController::Layer::Describe(Description<Layer>& layer) {
  layer.Field("start", &Layer::start)
      .Field("states", &Layer::states)
      .Field("fromAny", &Layer::fromAny);
}

void AnimatorController::Describe(Description<AnimatorController>& description) {
  // Check has to wait until all fields are read, because transitions may name states and
  // parameters that come later in the file.
  description.Field("bools", &AnimatorController::bools)
      .Field("ints", &AnimatorController::ints)
      .Field("floats", &AnimatorController::floats)
      .Field("triggers", &AnimatorController::triggers)
      .Field("layers", &AnimatorController::layers)
      .AfterReading(&AnimatorController::Check);
}

void AnimatorController::Check(const Reader& reader) {
  // A transition can only lead to a state of its own layer, so the layer is passed along.
  auto check = [&](const Layer& layer, const Transition& transition) {
    if (!layer.states.contains(transition.to)) {
      reader.Complain("there is no state \"" + transition.to + "\" to go to");
    }
    for (const Condition& condition : transition.when) {
      const std::string& name = condition.parameter;
      bool isBool = bools.contains(name);
      bool isTrigger = std::ranges::count(triggers, name) > 0;
      bool isNumber = ints.contains(name) || floats.contains(name);
      bool asksOn = condition.test == Condition::Test::On;
      bool asksOff = condition.test == Condition::Test::Off;
      // A plain name needs a bool or a trigger, "not" needs a bool, and a comparison needs a
      // number. If Death is a trigger, "not Death" is reported as a missing bool.
      if (asksOn ? !isBool && !isTrigger : asksOff ? !isBool : !isNumber) {
        reader.Complain("there is no " +
                        std::string(asksOn    ? "bool or trigger"
                                    : asksOff ? "bool"
                                              : "int or float") +
                        " \"" + name + "\"");
      }
    }
  };
  for (const Layer& layer : layers) {
    if (!layer.states.contains(layer.start)) {
      reader.Complain("there is no state \"" + layer.start + "\" to start with");
    }
    for (const Transition& transition : layer.fromAny) check(layer, transition);
    for (const auto& [name, state] : layer.states) {
      for (const Transition& transition : state.next) check(layer, transition);
      // Only floats are accepted here, so the name of an int is reported as well.
      if (!state.speedBy.empty() && !floats.contains(state.speedBy)) {
        reader.Complain("state \"" + name + "\": there is no float \"" + state.speedBy +
                        "\" for its speed");
      }
    }
  }
}

}  // namespace engine
