// The base class of experiments: small measurements and trials, kept so that they can be repeated.
// Each experiment is a component in a scene of its own. A developer starts it with a key or with
// the buttons of ExperimentPanel. It writes its results to the log.
#pragma once

#include <string>

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/devtools/SimpleStopwatch.h"

namespace game::Testing {

class Experiment : public engine::Component {
 protected:
  static void Print(const std::string& line) { engine::LogInfo(line); }
  bool WasPressed(engine::Key key) const { return World().Get<engine::Input>().WasPressed(key); }
};

}  // namespace game::Testing
