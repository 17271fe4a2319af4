#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Raises an event once a frame, for code that draws over everything else.
class GuiPassCaller : public engine::Component {
 public:
  engine::Event<> DrawPass;

  static void Describe(engine::Description<GuiPassCaller>&) {}

 protected:
  void LateUpdate() override { DrawPass(); }
};

// TimeScaleSetter and ApplicationLaunchSettings have no effect on their objects, and no content
// file uses them.
class TimeScaleSetter : public engine::Component {
 public:
  static void Describe(engine::Description<TimeScaleSetter>&) {}
};

class ApplicationLaunchSettings : public engine::Component {
 public:
  static void Describe(engine::Description<ApplicationLaunchSettings>&) {}
};

}  // namespace game
