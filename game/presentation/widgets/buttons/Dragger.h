#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"

namespace game {

// Lets the player drag its element to any position on the screen.
class Dragger : public engine::Component,
                public engine::IPointerDown,
                public engine::IDragBegin,
                public engine::IDrag,
                public engine::IDragEnd {
 public:
  bool isDragged = false;

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDragBegin(const engine::PointerEvent&) override { isDragged = true; }
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override { isDragged = false; }

  static void Describe(engine::Description<Dragger>&) {}

 private:
  engine::Vector2 offset;  // from the element to the pointer, in pixels
};

}  // namespace game
