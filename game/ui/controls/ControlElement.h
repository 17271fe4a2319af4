// The player's own layout of the controls on the screen.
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

// Keeps a control where the settings have it, as large and as opaque.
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

// The picture of a control in the layout editor: it is dragged to its place, and a tap shows a
// slider for its size. Where it would cover another, it goes back.
class ControlElementSettings : public engine::Component,
                               public engine::IDragBegin,
                               public engine::IDragEnd,
                               public engine::IPointerClick {
 public:
  ControlElementId Id() const { return id; }
  // Whether the player has changed anything since the last Resset.
  bool Touched() const { return touched; }

  void Initialize();
  // Back to what the settings say.
  void Resset();
  ControlElementData GetData() const;
  // Keeps the control where it lies now, or puts it back if it covers another there.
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
