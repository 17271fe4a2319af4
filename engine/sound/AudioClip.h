#pragma once

#include <filesystem>
#include <memory>

#include "engine/content/Asset.h"
#include "engine/sound/AudioFile.h"

namespace engine {

// A sound or a piece of music. Short sounds are kept in memory. Music and other long sounds are
// streamed: read from the file while they play.
class AudioClip : public Asset {
 public:
  AudioClip() = default;
  explicit AudioClip(AudioSamples samples);
  AudioClip(std::filesystem::path path, bool streamed)
      : file(std::move(path)), isStreamed(streamed) {}

  const std::filesystem::path& File() const { return file; }
  bool IsStreamed() const { return isStreamed; }
  // The samples of a clip that isn't streamed. They are loaded when they are first read, if the
  // background thread of AudioClips hasn't done so before. They are freed when the last copy of
  // this pointer is gone.
  std::shared_ptr<AudioMemory> Memory() const;

 private:
  std::filesystem::path file;
  bool isStreamed = false;
  std::shared_ptr<AudioMemory> own;  // the samples of a clip that was created without a file
  mutable std::weak_ptr<AudioMemory> shared;
};

}  // namespace engine
