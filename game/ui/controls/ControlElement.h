// Classes that apply the player's layout of the controls on the screen, and let the player change
// it.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/core/GameSettings.h"

namespace engine {
class CanvasGroup;
class RectTransform;
class Slider;
}  // namespace engine

namespace game {

class Dragger;

// Gives a control the position, size and opacity from the player's settings.
class ControlElement : public engine::Component {
 public:
  ControlElementId Id() const { return id; }

  static void Describe(engine::Description<ControlElement>& d);

 protected:
  void Awake() override;

 private:
  void UpdateSettings();
  void UpdateOpacity(float opacity);

  ControlElementId id = ControlElementId::Undefined;
  engine::Ref<engine::RectTransform> rectTransform;
  engine::Ref<engine::CanvasGroup> canvasGroup;
};

// A control in the layout editor. The player drags it to its position, and taps it to show a slider
// for its size. If it would cover another control, it goes back to where it was.
class ControlElementSettings : public engine::Component,
                               public engine::IDragBegin,
                               public engine::IDragEnd,
                               public engine::IPointerClick {
 public:
  ControlElementId Id() const { return id; }
  // Whether the player has changed this control since the last call of Resset.
  bool Touched() const { return touched; }

  void Initialize();
  // Gives the control the layout from the player's settings.
  void Resset();
  ControlElementData GetData() const;
  // Ends a change by the player: keeps the new position and size, or restores the old ones if the
  // control would cover another control.
  void Settle();

  void OnDragBegin(const engine::PointerEvent&) override;
  void OnDragEnd(const engine::PointerEvent&) override { Settle(); }
  void OnPointerClick(const engine::PointerEvent&) override;

  static void Describe(engine::Description<ControlElementSettings>& d);

 private:
  void ChangeScale(double scale);
  void ShowScale(float scale);

  ControlElementId id = ControlElementId::Undefined;
  engine::Ref<engine::RectTransform> rectTransform;
  engine::Ref<Dragger> dragger;
  engine::Ref<engine::Slider> scaleSlider;
  ControlElementData settled;
  bool touched = false;
};

}  // namespace game
