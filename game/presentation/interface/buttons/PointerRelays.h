// Small components that pass fingers on to what content wires, or keep what they do.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace game {

class PointerDownAndUp : public engine::Component,
                         public engine::IPointerDown,
                         public engine::IPointerUp {
 public:
  engine::AuthoredEvent<> OnPointerDownEvent;
  engine::AuthoredEvent<> OnPointerUpEvent;

  void OnPointerDown(const engine::PointerEvent&) override { OnPointerDownEvent(); }
  void OnPointerUp(const engine::PointerEvent&) override { OnPointerUpEvent(); }

  static void Describe(engine::Description<PointerDownAndUp>& d);
};

class PointerUp : public engine::Component, public engine::IPointerUp {
 public:
  engine::AuthoredEvent<> Event;

  void OnPointerUp(const engine::PointerEvent&) override { Event(); }

  static void Describe(engine::Description<PointerUp>& d);
};

// Knows whether its element is held.
class ButtonAnimator : public engine::Component,
                       public engine::IPointerDown,
                       public engine::IPointerUp {
 public:
  bool Hold() const { return hold; }

  void OnPointerDown(const engine::PointerEvent&) override { hold = true; }
  void OnPointerUp(const engine::PointerEvent&) override { hold = false; }

  static void Describe(engine::Description<ButtonAnimator>&) {}

 private:
  bool hold = false;
};

// Lets the player drag its element to any place on the screen.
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
  engine::Vector2 offset;  // from the element to the finger, in pixels
};

}  // namespace game
