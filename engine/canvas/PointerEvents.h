// What a component implements to hear of fingers. Every enabled component of the object that an
// event goes to hears it. See Pointers for which object that is.
#pragma once

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

struct PointerEvent {
  // Which finger. The mouse is one; keys that press something are others.
  int pointer = 0;
  // In screen pixels. RectTransform::ScreenToLocal turns them into an element's units.
  Vector2 position;
  Vector2 movement;  // since this finger's last event
  Vector2 pressPosition;
  float wheel = 0;  // in lines, upwards positive
  // What is being dragged, for whoever it is dropped on.
  Ref<SceneObject> dragged;
};

class IPointerDown {
 public:
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// Comes once for each press that the object took, wherever the finger is by then.
class IPointerUp {
 public:
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};

class IPointerClick {
 public:
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// The finger has moved away from where it was pressed.
class IDragBegin {
 public:
  virtual ~IDragBegin() = default;
  virtual void OnDragBegin(const PointerEvent& event) = 0;
};

class IDrag {
 public:
  virtual ~IDrag() = default;
  virtual void OnDrag(const PointerEvent& event) = 0;
};

class IDragEnd {
 public:
  virtual ~IDragEnd() = default;
  virtual void OnDragEnd(const PointerEvent& event) = 0;
};

class IDrop {
 public:
  virtual ~IDrop() = default;
  virtual void OnDrop(const PointerEvent& event) = 0;
};

class IWheel {
 public:
  virtual ~IWheel() = default;
  virtual void OnWheel(const PointerEvent& event) = 0;
};

}  // namespace engine
