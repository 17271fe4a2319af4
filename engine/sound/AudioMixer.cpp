/*
 * Keeps named volumes in decibels and turns them into factors for groups of sounds.
 */
#include "engine/sound/AudioMixer.h"

#include <cmath>

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(AudioMixer);
ENGINE_CLASS(AudioGroup);

void AudioMixer::Describe(Description<AudioMixer>& mixer) {
  mixer.Field("volumes", &AudioMixer::volumes);
}

void AudioGroup::Describe(Description<AudioGroup>& group) {
  group.Field("mixer", &AudioGroup::mixer).Field("volume", &AudioGroup::volume);
}

float AudioMixer::Volume(const std::string& name) const {
  auto known = volumes.find(name);
  return known == volumes.end() ? 0 : known->second;
}

// -20 decibels give 10^(-20 / 20) = 0.1. A name that isn't set counts as 0 decibels, so its factor
// is 1.
float AudioGroup::Gain() const { return mixer ? std::pow(10.0f, mixer->Volume(volume) / 20) : 1; }

}  // namespace engine
