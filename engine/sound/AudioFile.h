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

// The samples of a sound. If there are two channels, their values alternate: left, right, left,
// right.
struct AudioSamples {
  int channels = 1;
  int rate = 44100;
  std::vector<std::int16_t> values;
};

// Reads an audio file portion by portion.
class AudioFile {
 public:
  // Returns null and logs an error if the file can't be read.
  static std::unique_ptr<AudioFile> Open(const std::filesystem::path& path);
  ~AudioFile();
  AudioFile(const AudioFile&) = delete;
  AudioFile& operator=(const AudioFile&) = delete;

  int Channels() const { return channels; }
  int Rate() const { return rate; }
  // The number of values in the whole file, of all channels together.
  std::size_t Length() const { return length; }
  // Reads the next values and returns how many it has read. Only at the end of the file, these are
  // fewer than fit into "values".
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

// Holds all samples of a file in memory. They are loaded only once: by a thread in the background,
// or by the first caller of Samples. Empty if the file can't be read.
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
