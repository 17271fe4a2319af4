/*
 * Turns the engine's pointer callbacks into authored events, or into a flag that other code can
 * poll. The handlers drop the pointer's data, so listeners learn only that a press or release
 * happened.
 */
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace game {

// Keeps press and release as separate events, so that one element can begin something and end it
// again.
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

// Implements only the release interface, so a press raises nothing here.
class PointerUp : public engine::Component, public engine::IPointerUp {
 public:
  engine::AuthoredEvent<> Event;

  void OnPointerUp(const engine::PointerEvent&) override { Event(); }

  static void Describe(engine::Description<PointerUp>& d);
};

// Only remembers whether its element is pressed. Despite its name, animates nothing.
class ButtonAnimator : public engine::Component,
                       public engine::IPointerDown,
                       public engine::IPointerUp {
 public:
  bool Hold() const { return hold; }

  void OnPointerDown(const engine::PointerEvent&) override { hold = true; }
  void OnPointerUp(const engine::PointerEvent&) override { hold = false; }

  static void Describe(engine::Description<ButtonAnimator>&) {}

 private:
  // Set by a press and cleared by the next release; no other code changes it.
  bool hold = false;
};

}  // namespace game
