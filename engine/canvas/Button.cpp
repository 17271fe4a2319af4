/*
 * Turns pointer events into clicks and keeps the button's look in step with its state. The events
 * and setters only change "fingers", "interactable" or the sprites and then call ShowState, which
 * compares the wanted look with the one shown and changes just what differs. It can therefore be
 * called at any time and as often as needed.
 */
#include "engine/canvas/Button.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"

namespace engine {

ENGINE_CLASS(Button);

void Button::Describe(Description<Button>& d) {
  d.Field("clicked", &Button::Clicked)
      .Property("interactable", &Button::Interactable, &Button::SetInteractable)
      .Field("ignoresDoubleClicks", &Button::ignoresDoubleClicks)
      .Field("image", &Button::image)
      .Field("pressedSprite", &Button::pressedSprite)
      .Field("offSprite", &Button::offSprite)
      .Field("pressedShift", &Button::pressedShift)
      .Field("offTextColor", &Button::offTextColor)
      .Method("Click", &Button::Click)
      .Method("SetInteractable", &Button::SetInteractable);
}

void Button::Awake() {
  if (!image) image = Object().Get<Image>();
  label = Object().GetInChildren<Label>(true);
}

void Button::OnEnable() {
  // A finger that was down when the button was disabled may never be reported as lifted. The
  // button would then look pressed for good.
  fingers = 0;
  ShowState();
}

void Button::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  ShowState();
}

void Button::SetSprites(Ref<Sprite> pressed, Ref<Sprite> off) {
  pressedSprite = pressed;
  offSprite = off;
  ShowState();
}

void Button::OnPointerDown(const PointerEvent&) {
  ++fingers;
  ShowState();
}

void Button::OnPointerUp(const PointerEvent&) {
  // A finger that went down before OnEnable reset the count can still be lifted afterwards. The
  // count must not fall below 0, or the next press wouldn't show.
  fingers = std::max(0, fingers - 1);
  ShowState();
}

void Button::OnPointerClick(const PointerEvent&) {
  if (!interactable || (ignoresDoubleClicks && IsSecondQuickClick())) return;
  Clicked();
}

// Clicks at 10.0, 10.2 and 10.4 seconds make "quickClicks" 1, 2 and 3, so only the second is
// ignored. A click at 10.8 starts a new series. Ignored clicks also update "lastClick".
bool Button::IsSecondQuickClick() {
  constexpr double quick = 0.3;  // seconds
  const double now = Time().RealTime();
  const bool isQuick = now - std::exchange(lastClick, now) < quick;
  quickClicks = isQuick ? quickClicks + 1 : 1;
  return quickClicks == 2;
}

void Button::ShowState() {
  const bool pressed = interactable && fingers > 0;
  // Null stands for the normal sprite, also when no sprite is set for the state.
  Ref<Sprite> sprite = !interactable ? offSprite : pressed ? pressedSprite : nullptr;
  if (image && sprite != stateSprite) {
    // Remember the image's normal sprite before another one replaces it. Do so each time: the game
    // may have changed the normal sprite since the last time.
    if (!stateSprite) normalSprite = image->Sprite();
    image->SetSprite(sprite ? sprite : normalSprite);
    stateSprite = sprite;
  }
  if (!label) return;
  if (sunk != pressed) {
    RectTransform& rect = label->Rect();
    if (pressed) {
      sunkTo = rect.AnchoredPosition() + pressedShift;
      rect.SetAnchoredPosition(sunkTo);
    } else if (rect.AnchoredPosition() == sunkTo) {
      // Move the label back up. If a layout has moved it meanwhile, it isn't at "sunkTo" any more
      // and stays where it is.
      rect.SetAnchoredPosition(sunkTo - pressedShift);
    }
    sunk = pressed;
  }
  // Equal values mean that the label's color doesn't fit the state yet. The normal color is read
  // again each time before the label turns grey, so a color that was set meanwhile isn't lost.
  if (grey == interactable) {
    if (interactable) {
      label->SetColor(textColor);
    } else {
      textColor = label->Color();
      label->SetColor(offTextColor);
    }
    grey = !interactable;
  }
}

}  // namespace engine
