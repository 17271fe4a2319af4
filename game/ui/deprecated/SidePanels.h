// Panels that the player can move out of the way.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class Animator;
class Image;
class RectTransform;
class Sprite;
}  // namespace engine

namespace game {

// A panel that slides in from the right edge of the screen when its button is pressed, and back
// when it is pressed again.
class ButtonsPanel : public engine::Component {
 public:
  void OnClick();
  bool Opened() const { return opened; }

  static void Describe(engine::Description<ButtonsPanel>& d);

 private:
  engine::Routine Slide(float target);

  engine::Ref<engine::RectTransform> panel;
  engine::Ref<engine::Image> panelButton;
  float speed = 100;  // units of the user interface per second
  engine::Ref<engine::Sprite> closedSprite;
  engine::Ref<engine::Sprite> openedSprite;
  bool opened = false;
};

// The arrow beside a panel, which hides the panel or shows it again. Ignores clicks while the panel
// is moving.
class AvatarHideScript : public engine::Component {
 public:
  void Reveal();
  void HideOrShow();
  bool Shown() const { return shown; }

  static void Describe(engine::Description<AvatarHideScript>& d);

 protected:
  void OnDisable() override { AllowClickVoid(); }

 private:
  void Show(bool show);
  void AllowClickVoid() { allowClick = true; }

  engine::Ref<engine::Animator> anim;
  bool allowClick = true;
  bool shown = true;
};

}  // namespace game
