// Interfaces with which components receive pointer events. An event goes to one object, and all
// enabled components of that object receive it. PointerRouter describes which object it is.
#pragma once

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

struct PointerEvent {
  // Identifies the finger. The mouse has a number, too, and so has each element that keys can press
  // (see Hotkey).
  int pointer = 0;
  // In screen pixels. RectTransform::ScreenToLocal converts them to an element's units.
  Vector2 position;
  Vector2 movement;  // since the previous event of the same finger
  Vector2 pressPosition;
  float wheel = 0;  // in lines; positive when turned upwards
  // The object that the finger drags; null if it drags nothing. An IDrop finds here what is dropped
  // on it.
  Ref<SceneObject> dragged;
};

class IPointerDown {
 public:
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// Called when the finger is released, once for each press that the object received. The finger may
// be somewhere else by then.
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

// Called when the finger moves away from the point where it was pressed.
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
