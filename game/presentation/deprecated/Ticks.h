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

// Connects a tick with the function that tells whether it is ticked. A screen can keep a list of
// them and set all its ticks in a loop.
class VisualTickUI : public engine::Component {
 public:
  engine::Ref<Tick> tick;
  std::function<bool()> func;

  static void Describe(engine::Description<VisualTickUI>& d);
};

// A tick that plays a sound when it is clicked. Raises its events for every value that is set, also
// when the value stays the same.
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

// A TickOld with a caption.
class TextTick : public TickOld {
 public:
  void SetText(const std::string& caption);

  static void Describe(engine::Description<TextTick>& d);

 private:
  engine::Ref<engine::Label> text;
};

}  // namespace game
