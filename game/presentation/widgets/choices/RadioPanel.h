#pragma once

#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/Asset.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

// The look of a RadioButton while it is selected (On), and while it isn't (Off). All buttons can
// share these settings.
class RadioButtonSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> iconSpriteOn;
  engine::Ref<engine::Sprite> iconSpriteOff;
  engine::Color textColorOn;
  engine::Color textColorOff;

  static void Describe(engine::Description<RadioButtonSettings>& d);
};

class RadioButton : public engine::Component, public engine::IPointerClick {
 public:
  // Raised with the button's index in the panel.
  engine::Event<int> SelectedEvent;
  int index = 0;

  void Select();
  // These functions change only the look of the button, and raise no event.
  void SetSelected() { SetVisuals(true); }
  void SetUnselected() { SetVisuals(false); }
  void SetVisuals(bool selected);

  void OnPointerClick(const engine::PointerEvent&) override { Select(); }

  static void Describe(engine::Description<RadioButton>& d);

 private:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> text;
  engine::Ref<RadioButtonSettings> settings;
};

// Lets the player choose one of several buttons.
//
// In the JSON, all buttons look selected. So Select only has to make the other buttons look
// unselected.
class RadioPanel : public engine::Component {
 public:
  engine::AuthoredEvent<int> selectedEvent;

  // Connects the buttons with this panel. Awake calls this function by itself. Further calls do
  // nothing.
  void Initialize();
  // Shows that the button with this index is selected, and raises no event. Call this only once,
  // before the player taps a button: it can't make a button look selected again.
  void Select(int index);

  static void Describe(engine::Description<RadioPanel>& d);

 protected:
  void Awake() override { Initialize(); }

 private:
  void OnButtonSelected(int index);
  void UnselectAllExcept(int index);

  std::vector<engine::Ref<RadioButton>> buttons;
  bool initialized = false;
};

}  // namespace game
