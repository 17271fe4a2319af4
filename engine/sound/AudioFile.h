#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/content/Assets.h"

namespace engine {

// With two channels, left and right in turn.
struct AudioSamples {
  int channels = 1;
  int rate = 44100;
  std::vector<std::int16_t> values;
};

// An audio file that is read bit by bit.
class AudioFile {
 public:
  // Null, with an error in the log, when it can't be read.
  static std::unique_ptr<AudioFile> Open(const std::filesystem::path& path);
  ~AudioFile();
  AudioFile(const AudioFile&) = delete;
  AudioFile& operator=(const AudioFile&) = delete;

  int Channels() const { return channels; }
  int Rate() const { return rate; }
  // All its values.
  std::size_t Length() const { return length; }
  // The number of values that were filled in: fewer than there is room for at the file's end.
  std::size_t Read(std::span<std::int16_t> values);
  void Rewind();

 private:
  AudioFile(void* opened, int channelCount, int samplesASecond, std::size_t valueCount)
      : file(opened), channels(channelCount), rate(samplesASecond), length(valueCount) {}

  void* file;
  int channels;
  int rate;
  std::size_t length;
};

// A whole file's samples, loaded once by whoever comes first: a thread in the background, or
// somebody who can't wait. Empty when it can't be read.
class AudioMemory : public Resource {
 public:
  explicit AudioMemory(std::filesystem::path path) : file(std::move(path)) {}
  explicit AudioMemory(AudioSamples made) : samples(std::move(made)), isReady(true) {}

  const AudioSamples& Samples();
  bool IsReady() const override { return isReady; }
  void Finish() override { Samples(); }

 private:
  std::filesystem::path file;
  AudioSamples samples;
  std::once_flag loading;
  std::atomic<bool> isReady = false;
};

}  // namespace engine
