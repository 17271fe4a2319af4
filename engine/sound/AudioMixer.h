#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {

// Volumes by name, in decibels, that groups of sounds are played at: 0 is full, -6 about half,
// minus infinity silence.
class AudioMixer : public Asset {
 public:
  void SetVolume(const std::string& name, float decibels) { volumes[name] = decibels; }
  // 0 until it is set.
  float Volume(const std::string& name) const;

  static void Describe(Description<AudioMixer>& mixer);

 private:
  std::map<std::string, float> volumes;
};

// What sources play into, such as "all music": one volume of a mixer.
class AudioGroup : public Asset {
 public:
  Ref<AudioMixer> mixer;
  std::string volume;

  // What samples are multiplied by.
  float Gain() const;

  static void Describe(Description<AudioGroup>& group);
};

}  // namespace engine
