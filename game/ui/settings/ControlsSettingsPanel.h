#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace game {

class RadioPanel;

// Settings for the controls: how the player moves the hero, and how opaque the controls are.
// Changes take effect at once, and are saved when the panel closes.
class ControlsSettingsPanel : public engine::Component {
 public:
  void SelectMovementControl(int index);
  void SetOpacity(double opacity);

  static void Describe(engine::Description<ControlsSettingsPanel>& d);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<RadioPanel> radioPanel;
  engine::Ref<engine::Slider> opacitySlider;
  engine::Ref<engine::Label> opacityPercentText;
  engine::Ref<engine::Label> keysText;
};

}  // namespace game
