#pragma once

#include <functional>
#include <memory>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// One way for a panel to appear and to go. Content chooses it for each Enabler.
class EnablingLogic : public engine::Authored {
 public:
  using Callback = std::function<void()>;

  // At the end they call back, if there is somebody to call.
  virtual engine::Routine Enabling(engine::Ref<engine::SceneObject> panel,
                                   engine::Ref<engine::CanvasGroup> canvasGroup,
                                   Callback onEnd) const = 0;
  virtual engine::Routine Disabling(engine::Ref<engine::SceneObject> panel,
                                    engine::Ref<engine::CanvasGroup> canvasGroup,
                                    Callback onEnd) const = 0;
};

// Changes the opacity in real time.
class Fade : public EnablingLogic {
 public:
  engine::Routine Enabling(engine::Ref<engine::SceneObject> panel,
                           engine::Ref<engine::CanvasGroup> canvasGroup,
                           Callback onEnd) const override;
  engine::Routine Disabling(engine::Ref<engine::SceneObject> panel,
                            engine::Ref<engine::CanvasGroup> canvasGroup,
                            Callback onEnd) const override;

  static void Describe(engine::Description<Fade>& d);

 private:
  static engine::Routine Run(engine::Ref<engine::CanvasGroup> canvasGroup, float from, float to,
                             float duration, Callback onEnd);

  float duration = 0.175f;  // seconds
};

// Shows and hides its panel. Whatever was called last holds: showing it again while it is still on
// its way out keeps it.
class Enabler : public engine::Component {
 public:
  void Enable();
  void Disable();

  static void Describe(engine::Description<Enabler>& d);

 private:
  engine::Ref<engine::CanvasGroup> canvasGroup;
  std::shared_ptr<const EnablingLogic> enablingLogic;
  engine::RoutineHandle running;
};

}  // namespace game
