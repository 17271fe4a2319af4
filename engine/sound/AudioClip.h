#pragma once

#include <filesystem>
#include <memory>

#include "engine/content/Asset.h"
#include "engine/sound/AudioFile.h"

namespace engine {

// Something that can be played: a sound, which is kept in memory, or a piece of music, which is
// read from its file while it plays.
class AudioClip : public Asset {
 public:
  AudioClip() = default;
  explicit AudioClip(AudioSamples samples);
  AudioClip(std::filesystem::path path, bool streamed)
      : file(std::move(path)), isStreamed(streamed) {}

  const std::filesystem::path& File() const { return file; }
  bool IsStreamed() const { return isStreamed; }
  // The samples, loaded at the latest when somebody looks at them. They leave the memory again
  // when nobody holds this any more.
  std::shared_ptr<AudioMemory> Memory() const;

 private:
  std::filesystem::path file;
  bool isStreamed = false;
  std::shared_ptr<AudioMemory> own;  // of a clip that has no file
  mutable std::weak_ptr<AudioMemory> shared;
};

}  // namespace engine
