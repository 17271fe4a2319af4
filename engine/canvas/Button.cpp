#include "engine/canvas/Button.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(Button);

void Button::Describe(Description<Button>& d) {
  d.Field("clicked", &Button::Clicked)
      .Property("interactable", &Button::Interactable, &Button::SetInteractable)
      .Field("image", &Button::image)
      .Field("pressedSprite", &Button::pressedSprite)
      .Field("offSprite", &Button::offSprite)
      .Method("Click", &Button::Click)
      .Method("SetInteractable", &Button::SetInteractable);
}

void Button::Wake() {
  if (!image) image = Object().Get<Image>();
  if (image) normalSprite = image->Sprite();
}

void Button::OnEnable() {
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
  fingers = std::max(0, fingers - 1);
  ShowState();
}

void Button::OnPointerClick(const PointerEvent&) {
  if (interactable) Clicked();
}

void Button::ShowState() {
  if (!image) return;
  Ref<Sprite> sprite = !interactable ? offSprite : fingers > 0 ? pressedSprite : normalSprite;
  image->SetSprite(sprite ? sprite : normalSprite);
}

}  // namespace engine
