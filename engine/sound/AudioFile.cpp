/*
 * Reads sound files through libsndfile, by portions for streaming or whole into an AudioMemory.
 * Both count single values, not pairs of left and right, so a stereo sample takes two.
 */
#include "engine/sound/AudioFile.h"

#include <sndfile.h>

#include "engine/object/Log.h"

namespace engine {

std::unique_ptr<AudioFile> AudioFile::Open(const std::filesystem::path& path) {
  SF_INFO info{};
  SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
  if (!file || info.channels < 1 || info.channels > 2) {
    LogError("can't play " + path.string() + ": " +
             (file ? "it has more than two channels" : sf_strerror(nullptr)));
    sf_close(file);
    return nullptr;
  }
  const auto length = static_cast<std::size_t>(info.frames * info.channels);
  return std::unique_ptr<AudioFile>(new AudioFile(file, info.channels, info.samplerate, length));
}

AudioFile::~AudioFile() { sf_close(static_cast<SNDFILE*>(file)); }

std::size_t AudioFile::Read(std::span<std::int16_t> values) {
  // Rounded down to whole samples of all channels, as sf_read_short needs: room for 5 values of a
  // stereo file gives 5 / 2 * 2 = 4.
  auto count = static_cast<sf_count_t>(values.size()) / channels * channels;
  sf_count_t read = sf_read_short(static_cast<SNDFILE*>(file), values.data(), count);
  return static_cast<std::size_t>(std::max<sf_count_t>(read, 0));
}

void AudioFile::Rewind() { sf_seek(static_cast<SNDFILE*>(file), 0, SEEK_SET); }

const AudioSamples& AudioMemory::Samples() {
  // A caller that comes while another thread is loading waits here until the samples are complete.
  std::call_once(loading, [this] {
    auto reader = file.empty() ? nullptr : AudioFile::Open(file);
    if (reader) {
      samples.channels = reader->Channels();
      samples.rate = reader->Rate();
      std::vector<std::int16_t> part(1 << 16);
      while (std::size_t read = reader->Read(part)) {
        samples.values.insert(samples.values.end(), part.begin(),
                              part.begin() + static_cast<std::ptrdiff_t>(read));
      }
      samples.values.shrink_to_fit();
    }
    // Also set when the file can't be read, or Acquire would queue it again each time.
    isReady = true;
  });
  return samples;
}

}  // namespace engine
