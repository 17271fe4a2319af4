#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"

namespace engine {

// A button of the user interface. Raises Clicked when the player clicks it. While the button is
// pressed or not interactable, its image shows another sprite. Its label (the first one among its
// children) moves down while the button is pressed, and is grey while the button isn't
// interactable.
class Button : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
 public:
  AuthoredEvent<> Clicked;
  // Makes a double click count as one click. Set this for a button that buys something, for
  // example: a double click would buy it twice. Players who go on clicking quickly mean it, so from
  // the third click on, each one counts.
  bool ignoresDoubleClicks = false;

  bool Interactable() const { return interactable; }
  void SetInteractable(bool on);
  // The sprites for a pressed button and for one that isn't interactable. Where a sprite is null,
  // the image keeps its normal one.
  void SetSprites(Ref<Sprite> pressed, Ref<Sprite> off);
  // Raises Clicked as if the player had clicked, even if the button isn't interactable.
  void Click() { Clicked(); }

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

  static void Describe(Description<Button>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  void ShowState();
  // Whether this click is the second of several quick ones. Call this once for each click.
  bool IsSecondQuickClick();

  bool interactable = true;
  double lastClick = 0;  // in seconds of real time
  int quickClicks = 0;   // length of the latest series of quick clicks
  // The number of fingers that press the button now.
  int fingers = 0;
  // The image whose sprite shows whether the button is pressed or not interactable. If the JSON
  // doesn't set it, the Image on the same object is used.
  Ref<Image> image;
  Ref<Sprite> pressedSprite;
  Ref<Sprite> offSprite;
  // The sprite for the current state (pressed or not interactable). Null while the image shows its
  // normal sprite.
  Ref<Sprite> stateSprite;
  Ref<Sprite> normalSprite;  // what the image shows when "stateSprite" is null
  Ref<Label> label;
  // How far the label moves when the button is pressed.
  Vector2 pressedShift{0, -2};
  engine::Color offTextColor = Color::Hex(0x8d8690);
  // The color of the label while the button is interactable.
  engine::Color textColor;
  bool sunk = false;
  Vector2 sunkTo;  // position of the label while the button is pressed
  bool grey = false;
};

}  // namespace engine
