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

// A way in which a panel appears and disappears, such as a fade. It is chosen for each Enabler in
// the JSON.
class EnablingLogic : public engine::Authored {
 public:
  using Callback = std::function<void()>;

  // Both routines call onEnd when the panel has fully appeared or disappeared, unless onEnd is
  // empty.
  virtual engine::Routine Enabling(engine::Ref<engine::SceneObject> panel,
                                   engine::Ref<engine::CanvasGroup> canvasGroup,
                                   Callback onEnd) const = 0;
  virtual engine::Routine Disabling(engine::Ref<engine::SceneObject> panel,
                                    engine::Ref<engine::CanvasGroup> canvasGroup,
                                    Callback onEnd) const = 0;
};

// Fades the panel in and out, in real time.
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

// Shows and hides its panel. The last call counts: if Enable is called while the panel is still
// disappearing, the panel stays.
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
