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

// The sprites and colors of radio buttons.
class RadioButtonSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> iconSpriteOn;
  engine::Ref<engine::Sprite> iconSpriteOff;
  engine::Color textColorOn;
  engine::Color textColorOff;

  static void Describe(engine::Description<RadioButtonSettings>& d);
};

// One button of a RadioPanel.
class RadioButton : public engine::Component, public engine::IPointerClick {
 public:
  // Raised with the button's index in the panel.
  engine::Event<int> SelectedEvent;
  int index = 0;

  void Select();
  // Only change the look.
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
// In content, all buttons look selected. So Select only has to change the look of the others.
class RadioPanel : public engine::Component {
 public:
  engine::AuthoredEvent<int> selectedEvent;

  // Connects the buttons. Awake calls this, but other components that call Select in their own
  // Awake must call it before.
  void Initialize();
  // Raises no event.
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
