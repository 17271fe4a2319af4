#pragma once

#include <functional>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace engine {
class Camera;
}

namespace game::LocationEditor {

// Raises events when a pointer presses, drags or releases, with its position in the world.
class WorldClickArea : public engine::Component,
                       public engine::IPointerDown,
                       public engine::IPointerUp,
                       public engine::IDrag {
 public:
  engine::Event<engine::Vector2> PointerDown;
  engine::Event<engine::Vector2> PointerUp;
  engine::Event<engine::Vector2> Drag;
  // Called for each press and each drag, after the event was raised. May be empty.
  std::function<void()> Action;

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<WorldClickArea>& d);

 private:
  void Tell(engine::Event<engine::Vector2>& listeners, const engine::PointerEvent& event);
  void TryInvokeAction() const;

  engine::Ref<engine::Camera> camera;
};

}  // namespace game::LocationEditor
