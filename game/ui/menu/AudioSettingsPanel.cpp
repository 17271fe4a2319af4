/*
 * Keeps two volume sliders, their percent texts and the audio settings in step. When the panel is
 * enabled, values go from the settings to the controls. After that they go the other way: the two
 * setters write a new value to the text and to the settings. Saving waits until the panel is
 * disabled.
 */
#include "game/ui/menu/AudioSettingsPanel.h"

#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "game/core/GameSettings.h"

namespace game {

ENGINE_CLASS(AudioSettingsPanel);

namespace {

// The cast to int cuts off the fraction instead of rounding, so a share of 0.557 gives "55%".
std::string Percent(double share) {
  // Multiply as float, which rounds 0.9f * 100 to exactly 90. With double precision, the result
  // would be slightly less than 90, and the text would be "89%".
  return std::to_string(static_cast<int>(static_cast<float>(share) * 100.0f)) + "%";
}

}  // namespace

void AudioSettingsPanel::Describe(engine::Description<AudioSettingsPanel>& d) {
  d.Needed("musicSlider", &AudioSettingsPanel::musicSlider)
      .Needed("musicPercentText", &AudioSettingsPanel::musicPercentText)
      .Needed("soundSlider", &AudioSettingsPanel::soundSlider)
      .Needed("soundPercentText", &AudioSettingsPanel::soundPercentText)
      .Method("SetMusicVolume", &AudioSettingsPanel::SetMusicVolume)
      .Method("SetSoundVolume", &AudioSettingsPanel::SetSoundVolume);
}

void AudioSettingsPanel::OnEnable() {
  const AudioSettings& audio = GameSettings::Audio();
  // Set silently, so that showing the saved volume doesn't count as a change made by the player.
  musicSlider->SetValueSilently(audio.MusicVolume());
  musicPercentText->SetText(Percent(audio.MusicVolume()));
  soundSlider->SetValueSilently(audio.SoundVolume());
  soundPercentText->SetText(Percent(audio.SoundVolume()));
}

void AudioSettingsPanel::OnDisable() { GameSettings::Audio().SaveIfDirty(); }

void AudioSettingsPanel::SetMusicVolume(double volume) {
  musicPercentText->SetText(Percent(volume));
  GameSettings::Audio().SetMusicVolume(static_cast<float>(volume));
}

void AudioSettingsPanel::SetSoundVolume(double volume) {
  soundPercentText->SetText(Percent(volume));
  GameSettings::Audio().SetSoundVolume(static_cast<float>(volume));
}

}  // namespace game
