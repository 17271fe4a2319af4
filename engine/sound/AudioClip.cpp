/*
 * Supplies a clip's samples, either its own or a file's, which only a weak pointer remembers
 * between uses.
 */
#include "engine/sound/AudioClip.h"

namespace engine {

AudioClip::AudioClip(AudioSamples samples)
    : own(std::make_shared<AudioMemory>(std::move(samples))) {}

std::shared_ptr<AudioMemory> AudioClip::Memory() const {
  if (own) return own;
  auto memory = shared.lock();
  if (!memory) shared = memory = std::make_shared<AudioMemory>(file);
  return memory;
}

}  // namespace engine
