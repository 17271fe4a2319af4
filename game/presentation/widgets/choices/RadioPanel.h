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

// How radio buttons look.
class RadioButtonSettings : public engine::Asset {
 public:
  engine::Ref<engine::Sprite> iconSpriteOn;
  engine::Ref<engine::Sprite> iconSpriteOff;
  engine::Color textColorOn;
  engine::Color textColorOff;

  static void Describe(engine::Description<RadioButtonSettings>& d);
};

// One of several choices.
class RadioButton : public engine::Component, public engine::IPointerClick {
 public:
  // With its index in the group.
  engine::Event<int> SelectedEvent;
  int index = 0;

  void Select();
  // Only the look.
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

// Lets the player choose one of its buttons.
//
// Content gives all of them the look of chosen ones: showing a stored choice with Select only
// turns the others off.
class RadioPanel : public engine::Component {
 public:
  engine::AuthoredEvent<int> selectedEvent;

  // Runs when the panel wakes; an owner that wakes earlier calls it before Select.
  void Initialize();
  // Tells nobody.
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
