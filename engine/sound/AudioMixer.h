#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {

// Stores volumes by name, such as one for all music. They are in decibels: 0 is full volume, -6
// about half, minus infinity silence.
class AudioMixer : public Asset {
 public:
  void SetVolume(const std::string& name, float decibels) { volumes[name] = decibels; }
  // Returns 0 for a volume that isn't set.
  float Volume(const std::string& name) const;

  static void Describe(Description<AudioMixer>& mixer);

 private:
  std::map<std::string, float> volumes;
};

// A group of sounds with a common volume, such as all music. "volume" is the name of this volume in
// the mixer.
class AudioGroup : public Asset {
 public:
  Ref<AudioMixer> mixer;
  std::string volume;

  // The factor by which the samples of this group are multiplied.
  float Gain() const;

  static void Describe(Description<AudioGroup>& group);
};

}  // namespace engine
