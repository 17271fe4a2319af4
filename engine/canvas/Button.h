#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"

namespace engine {

// Raises an event when it is clicked, and shows whether it is pressed or can't be: by its picture,
// and by the first text below it, which sinks with the button and turns grey.
class Button : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
 public:
  AuthoredEvent<> Clicked;

  bool Interactable() const { return interactable; }
  void SetInteractable(bool on);
  // In a state without a sprite of its own, the image keeps what it has.
  void SetSprites(Ref<Sprite> pressed, Ref<Sprite> off);
  // As a player's click would, but also when the button isn't interactable.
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

  bool interactable = true;
  int fingers = 0;
  // What shows the state; none: the image on the same object.
  Ref<Image> image;
  Ref<Sprite> pressedSprite;
  Ref<Sprite> offSprite;
  Ref<Sprite> stateSprite;   // what the state shows now; none: the image's own
  Ref<Sprite> normalSprite;  // the image's own, meanwhile
  Ref<Label> label;
  Vector2 pressedShift{0, -2};
  engine::Color offTextColor = Color::Hex(0x8d8690);
  engine::Color textColor;
  bool sunk = false;
  Vector2 sunkTo;  // where the text was moved to
  bool grey = false;
};

}  // namespace engine
