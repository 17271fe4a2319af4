#pragma once

#include <map>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"
#include "game/core/Registry.h"
#include "game/core/SettingsValue.h"

namespace engine {
class AudioMixer;
}

namespace game {

// The controls on the screen that the player can move and resize.
ENGINE_ENUM(ControlElementId, int, Undefined = -1, SliderMove, JumpButton, JoystickMove, SkillSlot0,
            SkillSlot1, SkillSlot2, SkillSlot3, SkillSlot4, PotionButton, ShiftButton);

struct ControlElementData {
  float scale = 0;
  engine::Vector2 position;

  bool operator==(const ControlElementData& other) const;
  static void Describe(engine::Description<ControlElementData>& description);
};

class AudioSettings {
 public:
  void Initialize(engine::Ref<engine::AudioMixer> mixer);

  // All volumes go from 0 to 1.
  float MusicVolume() const { return musicVolume; }
  float SoundVolume() const { return soundVolume; }
  void SetMusicVolume(float volume);
  void SetSoundVolume(float volume);
  void SaveIfDirty();

 private:
  void Set(float& own, const char* parameter, float volume);

  engine::Ref<engine::AudioMixer> audioMixer;
  float musicVolume = 0;
  float soundVolume = 0;
  bool dirty = false;
};

class ControlsSettings : public engine::Tracked {
 public:
  void Initialize(std::map<ControlElementId, engine::Vector2> defaultPlaces);

  SettingsValue<int> MovementControl;  // 0: slider and jump button; 1: joystick
  SettingsValue<float> ControlsOpacity;

  // The size and position that the player has chosen for this control; the default if none was
  // chosen.
  ControlElementData GetControlElementData(ControlElementId id) const;
  void SetControlElement(ControlElementId id, const ControlElementData& data);
  void ClearControlElementsOverrides();
  void SaveIfDirty();

  engine::Event<> ControlsChanged;

 private:
  ControlElementData GetDefaultData(ControlElementId id) const;
  void Override(ControlElementId id, const ControlElementData& data);
  void SetDirty() { dirty = true; }

  std::map<ControlElementId, engine::Vector2> defaults;
  std::map<ControlElementId, ControlElementData> overridden;
  bool dirty = false;
};

class OtherSettings : public engine::Tracked {
 public:
  void Initialize();

  SettingsValue<bool> WhiteFlashHitEffect;
  SettingsValue<bool> WhiteFlashStunEffect;
  SettingsValue<bool> ShowDps;
  SettingsValue<bool> ShowFps;
  SettingsValue<int> TargetFps;
  SettingsValue<int> ResetIdleDps;  // seconds without damage after which the DPS meter restarts
  void SaveIfDirty();

 private:
  void SetDirty() { dirty = true; }
  void ApplyFrameRate();

  bool dirty = false;
};

// The player's settings on this device. They are read when the game starts, take effect as soon as
// they change, and are saved when the settings window closes.
class GameSettings : public Registry<GameSettings> {
 public:
  static AudioSettings& Audio();
  static ControlsSettings& Controls();
  static OtherSettings& Other();

  void Initialize() override;

  static void Describe(engine::Description<GameSettings>& description);

 private:
  void RunOnceFixes();

  engine::Ref<engine::AudioMixer> audioMixer;
  std::map<std::string, engine::Vector2> defaultControlsConfig;
  AudioSettings audio;
  ControlsSettings controls;
  OtherSettings other;
};

}  // namespace game
