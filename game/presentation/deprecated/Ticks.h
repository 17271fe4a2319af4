#pragma once

#include <functional>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class Tick;

// Connects a check box (Tick) with the function that returns its value. A screen can keep a list of
// VisualTickUIs and update all its check boxes in a loop.
class VisualTickUI : public engine::Component {
 public:
  engine::Ref<Tick> tick;
  std::function<bool()> func;

  static void Describe(engine::Description<VisualTickUI>& d);
};

// A check box that plays a sound when it is clicked. It raises its events whenever a value is set,
// even if the value stays the same.
class TickOld : public engine::Component {
 public:
  engine::AuthoredEvent<> onSelected;
  engine::AuthoredEvent<> onUnselected;
  engine::AuthoredEvent<bool> Changed;

  void SetValue(bool newSelected);
  void OnClick();

  static void Describe(engine::Description<TickOld>& d);

 private:
  bool selected = false;
};

class TextTick : public TickOld {
 public:
  void SetText(const std::string& caption);

  static void Describe(engine::Description<TextTick>& d);

 private:
  engine::Ref<engine::Label> text;
};

}  // namespace game
