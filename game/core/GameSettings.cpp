/*
 * Loads the player's settings from the store behind SaveSystem::Settings(), applies them and
 * writes them back on request. GameSettings::Initialize sets up the audio, controls and other
 * settings in turn, then repairs stored data in RunOnceFixes. Later changes go through setters or
 * Changed events, which set the dirty flag of their group. A changed value reaches the store only
 * when SaveIfDirty is called on that group; this clears the flag, so a second call without a new
 * change writes nothing.
 */
#include "game/core/GameSettings.h"

#include <algorithm>
#include <cmath>

#include "engine/object/Log.h"
#include "engine/sound/AudioMixer.h"
#include "engine/time/World.h"
#include "game/core/SavedRecords.h"
#include "game/core/Settings.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

ENGINE_CLASS(GameSettings);

namespace {

constexpr const char* overridesKey = "OverriddenControlElements";
using Override = SerializablePair<ControlElementId, ControlElementData>;

float ClampShare(float share) { return std::clamp(share, 0.0f, 1.0f); }

// Switches are stored as integers, and every number except 0 means on. The default goes to the
// store as 1 or 0.
SettingsValue<bool> ReadSwitch(const char* key, bool otherwise) {
  return SettingsValue<bool>(SaveSystem::Settings().GetInt(key, otherwise) != 0);
}

}  // namespace

bool ControlElementData::operator==(const ControlElementData& other) const {
  return scale == other.scale && (position - other.position).LengthSquared() < 1e-10f;
}

void ControlElementData::Describe(engine::Description<ControlElementData>& description) {
  description.Field("scale", &ControlElementData::scale)
      .Field("position", &ControlElementData::position);
}

void AudioSettings::Initialize(engine::Ref<engine::AudioMixer> mixer) {
  audioMixer = mixer;
  auto& store = SaveSystem::Settings();
  // Start with an impossible volume. The setters below pass a volume on to the mixer only if it has
  // changed, and they must always do so here.
  musicVolume = soundVolume = -1;
  SetMusicVolume(store.GetFloat("MusicVolume", 1));
  SetSoundVolume(store.GetFloat("SoundVolume", 1));
  // The setters have just set the flag, because -1 differs from every clamped volume. Without this
  // reset, the next SaveIfDirty would write back the values that were only read.
  dirty = false;
}

// Clamps before comparing, so that setting 1.5 while the volume is 1 changes nothing. The mixer
// gets decibels: 1 becomes 0 and 0.5 becomes about -6. Without a mixer, the volume is still
// remembered and saved.
void AudioSettings::Set(float& own, const char* parameter, float volume) {
  volume = ClampShare(volume);
  if (volume == own) return;
  own = volume;
  if (audioMixer) audioMixer->SetVolume(parameter, 20 * std::log10(volume));
  dirty = true;
}

void AudioSettings::SetMusicVolume(float volume) { Set(musicVolume, "MusicVolume", volume); }
void AudioSettings::SetSoundVolume(float volume) { Set(soundVolume, "SoundVolume", volume); }

void AudioSettings::SaveIfDirty() {
  if (!std::exchange(dirty, false)) return;
  SaveSystem::Settings().SetFloat("MusicVolume", musicVolume);
  SaveSystem::Settings().SetFloat("SoundVolume", soundVolume);
}

void ControlsSettings::Initialize(std::map<ControlElementId, engine::Vector2> defaultPlaces) {
  defaults = std::move(defaultPlaces);
  auto& store = SaveSystem::Settings();
  MovementControl = SettingsValue<int>(store.GetInt("MovementControl"),
                                       [](int scheme) { return std::clamp(scheme, 0, 1); });
  ControlsOpacity = SettingsValue<float>(store.GetFloat("ControlsOpacity", 1), ClampShare);
  MovementControl.Changed.Add(this, &ControlsSettings::SetDirty);
  ControlsOpacity.Changed.Add(this, &ControlsSettings::SetDirty);
  overridden.clear();
  // Calls Override and not SetControlElement, so that loading neither raises ControlsChanged nor
  // sets the dirty flag. The type needs the prefix game:: because the method of the same name
  // hides it here.
  for (const auto& [id, data] : LoadList<game::Override>(overridesKey)) Override(id, data);
}

// A control without a configured place gets scale 0, the initial value of the struct, and not the
// usual default of 1.
ControlElementData ControlsSettings::GetDefaultData(ControlElementId id) const {
  auto found = defaults.find(id);
  return found == defaults.end() ? ControlElementData{} : ControlElementData{1, found->second};
}

ControlElementData ControlsSettings::GetControlElementData(ControlElementId id) const {
  auto found = overridden.find(id);
  return found == overridden.end() ? GetDefaultData(id) : found->second;
}

void ControlsSettings::Override(ControlElementId id, const ControlElementData& data) {
  if (data == GetDefaultData(id) && overridden.contains(id)) {
    overridden.erase(id);
  } else {
    overridden[id] = data;
  }
}

// The data must be stored before the event is raised, so that listeners who call
// GetControlElementData already get the new values.
void ControlsSettings::SetControlElement(ControlElementId id, const ControlElementData& data) {
  Override(id, data);
  ControlsChanged();
  dirty = true;
}

void ControlsSettings::ClearControlElementsOverrides() {
  overridden.clear();
  ControlsChanged();
  dirty = true;
}

void ControlsSettings::SaveIfDirty() {
  if (!std::exchange(dirty, false)) return;
  SaveSystem::Settings().SetInt("MovementControl", MovementControl);
  SaveSystem::Settings().SetFloat("ControlsOpacity", ControlsOpacity);
  std::vector<game::Override> pairs;
  for (const auto& [id, data] : overridden) pairs.push_back({id, data});
  SaveList(overridesKey, pairs);
}

void OtherSettings::Initialize() {
  auto& store = SaveSystem::Settings();
  WhiteFlashHitEffect = ReadSwitch("WhiteFlashHitEffect", true);
  WhiteFlashStunEffect = ReadSwitch("WhiteFlashStunEffect", true);
  ShowDps = ReadSwitch("ShowDPS", false);
  ShowFps = ReadSwitch("ShowFPS", false);
  TargetFps = SettingsValue<int>(store.GetInt("TargetFps", 60),
                                 [](int rate) { return std::clamp(rate, 30, 9999); });
  ResetIdleDps = SettingsValue<int>(store.GetInt("IdleDps", 5),
                                    [](int seconds) { return std::clamp(seconds, 3, 15); });
  // Goes through pointers, so that the listeners are added to the members themselves and not to
  // copies.
  for (auto* value : {&WhiteFlashHitEffect, &WhiteFlashStunEffect, &ShowDps, &ShowFps}) {
    value->Changed.Add(this, &OtherSettings::SetDirty);
  }
  ResetIdleDps.Changed.Add(this, &OtherSettings::SetDirty);
  TargetFps.Changed.Add(this, &OtherSettings::SetDirty);
  TargetFps.Changed.Add(this, &OtherSettings::ApplyFrameRate);
  // The listener was added after the stored rate had been loaded, so this first rate must be
  // applied by hand.
  ApplyFrameRate();
}

void OtherSettings::ApplyFrameRate() { engine::World::Current().frameRate = TargetFps; }

// The keys must stay the same as in Initialize. Some differ from the field names: ResetIdleDps is
// stored as "IdleDps".
void OtherSettings::SaveIfDirty() {
  if (!std::exchange(dirty, false)) return;
  auto& store = SaveSystem::Settings();
  store.SetInt("WhiteFlashHitEffect", WhiteFlashHitEffect);
  store.SetInt("WhiteFlashStunEffect", WhiteFlashStunEffect);
  store.SetInt("ShowDPS", ShowDps);
  store.SetInt("ShowFPS", ShowFps);
  store.SetInt("IdleDps", ResetIdleDps);
  store.SetInt("TargetFps", TargetFps);
}

AudioSettings& GameSettings::Audio() { return Instance()->audio; }
ControlsSettings& GameSettings::Controls() { return Instance()->controls; }
OtherSettings& GameSettings::Other() { return Instance()->other; }

void GameSettings::Initialize() {
  Registry::Initialize();
  audio.Initialize(audioMixer);
  std::map<ControlElementId, engine::Vector2> places;
  for (const auto& [name, place] : defaultControlsConfig) {
    // Names in the configuration that match no ControlElementId are skipped without an error.
    if (auto id = engine::ByName<ControlElementId>(name)) places[*id] = place;
  }
  controls.Initialize(std::move(places));
  other.Initialize();
  RunOnceFixes();
}

// Two of these steps leave a marker in the store and are skipped once it is 1. The language check
// and the switching off of the printed log run at each start.
void GameSettings::RunOnceFixes() {
  auto& store = SaveSystem::Settings();
  if (store.GetInt("SetBaseSettings") == 0) {
    store.SetInt("SetBaseSettings", 1);
    store.SetInt("MovementControl", 0);
    store.SetFloat("ControlsOpacity", 1);
    store.SetFloat("ControlsScale", 1);
    store.SetInt("DivideAsk", 1);
  }
  // The game has no Russian texts any more.
  if (Settings::CurrentLanguage == Language::Russian) {
    Settings::CurrentLanguage.SetValue(Language::English);
  }
  if (store.GetInt("ResetLastRespawnLocationV0.9") == 0) {
    for (const auto& id : LoadListPrefs<std::string>("CharacterNames")) {
      store.SetString("LastRespawnLocationName" + id, "");
    }
    // Set only after the loop: if the loop is interrupted, the next start repeats it, which does
    // no harm because it writes the same empty names again.
    store.SetInt("ResetLastRespawnLocationV0.9", 1);
  }
  // Stop printing the log: the game itself tells players about problems. Listeners of the log still
  // receive all messages.
  engine::PrintLog(false);
}

void GameSettings::Describe(engine::Description<GameSettings>& description) {
  description.Field("audioMixer", &GameSettings::audioMixer)
      .Field("defaultControlsConfig", &GameSettings::defaultControlsConfig);
}

}  // namespace game
