#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace game {

// Settings for the volume of music and sounds. Changes can be heard at once, and are saved when the
// panel closes.
class AudioSettingsPanel : public engine::Component {
 public:
  void SetMusicVolume(double volume);
  void SetSoundVolume(double volume);

  static void Describe(engine::Description<AudioSettingsPanel>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<engine::Slider> musicSlider;
  engine::Ref<engine::Label> musicPercentText;
  engine::Ref<engine::Slider> soundSlider;
  engine::Ref<engine::Label> soundPercentText;
};

}  // namespace game
