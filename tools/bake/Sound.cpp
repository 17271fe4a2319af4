#include "tools/bake/Sound.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "tools/bake/Files.h"
#include "tools/bake/Workers.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

struct Samples {
  int rate = 0, channels = 0;
  std::vector<float> values;  // the channels of one moment stand together

  std::size_t Moments() const { return values.size() / channels; }
};

Samples Read(const std::filesystem::path& path) {
  SF_INFO info{};
  SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
  if (!file) throw std::runtime_error("can't read " + path.string() + ": " + sf_strerror(nullptr));
  Samples samples{info.samplerate, info.channels, {}};
  samples.values.resize(std::size_t(info.frames) * info.channels);
  sf_count_t read = sf_readf_float(file, samples.values.data(), info.frames);
  samples.values.resize(std::size_t(read) * info.channels);
  sf_close(file);
  if (samples.values.empty()) throw std::runtime_error(path.string() + " holds no sound");
  return samples;
}

void Cut(Samples& samples, double from, double to) {
  // A sound that starts or ends in the middle of a wave clicks.
  static constexpr double fadeSeconds = 0.004;
  auto moment = [&](double seconds) {
    return std::min(std::size_t(seconds * samples.rate), samples.Moments());
  };
  std::size_t first = moment(from), last = moment(to);
  if (first >= last) throw std::runtime_error("\"cut\" leaves nothing");
  samples.values.erase(samples.values.begin() + last * samples.channels, samples.values.end());
  samples.values.erase(samples.values.begin(), samples.values.begin() + first * samples.channels);

  std::size_t fade = std::min(std::size_t(fadeSeconds * samples.rate), samples.Moments() / 2);
  for (std::size_t i = 0; i < fade; ++i) {
    float strength = float(i) / float(fade);
    for (int channel = 0; channel < samples.channels; ++channel) {
      samples.values[i * samples.channels + channel] *= strength;
      samples.values[samples.values.size() - 1 - i * samples.channels - channel] *= strength;
    }
  }
}

void MakeMono(Samples& samples, bool leftOnly) {
  std::vector<float> mono(samples.Moments());
  for (std::size_t i = 0; i < mono.size(); ++i) {
    const float* moment = &samples.values[i * samples.channels];
    float sum = 0;
    for (int channel = 0; channel < samples.channels; ++channel) sum += moment[channel];
    mono[i] = leftOnly ? moment[0] : sum / float(samples.channels);
  }
  samples.values = std::move(mono);
  samples.channels = 1;
}

// A growing string that the sound library takes for a file.
struct Memory {
  std::string bytes;
  std::size_t at = 0;
};

std::string EncodeOgg(const Samples& samples) {
  static constexpr double quality = 0.5;
  // The encoder keeps what it is given at once on its stack.
  static constexpr std::size_t most = 4096;

  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return sf_count_t(static_cast<Memory*>(user)->bytes.size()); };
  io.tell = [](void* user) { return sf_count_t(static_cast<Memory*>(user)->at); };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    Memory& memory = *static_cast<Memory*>(user);
    std::size_t from = whence == SEEK_SET   ? 0
                       : whence == SEEK_CUR ? memory.at
                                            : memory.bytes.size();
    memory.at = from + std::size_t(offset);
    return sf_count_t(memory.at);
  };
  io.read = [](void*, sf_count_t, void*) { return sf_count_t(0); };
  io.write = [](const void* data, sf_count_t count, void* user) {
    Memory& memory = *static_cast<Memory*>(user);
    memory.bytes.resize(std::max(memory.bytes.size(), memory.at + std::size_t(count)));
    std::copy_n(static_cast<const char*>(data), count, memory.bytes.begin() + memory.at);
    memory.at += std::size_t(count);
    return count;
  };

  Memory memory;
  SF_INFO info{};
  info.samplerate = samples.rate;
  info.channels = samples.channels;
  info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
  SNDFILE* file = sf_open_virtual(&io, SFM_WRITE, &info, &memory);
  if (!file) throw std::runtime_error(std::string("can't encode: ") + sf_strerror(nullptr));
  double wanted = quality;
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &wanted, sizeof wanted);
  bool whole = true;
  for (std::size_t i = 0; i < samples.Moments(); i += most) {
    auto count = sf_count_t(std::min(most, samples.Moments() - i));
    whole &= sf_writef_float(file, &samples.values[i * samples.channels], count) == count;
  }
  whole &= sf_close(file) == 0;
  if (!whole) throw std::runtime_error("the sound encoder failed");
  return std::move(memory.bytes);
}

std::string BakeVariant(const Json& data, const std::filesystem::path& source) {
  auto volume = data.value("volume", 1.f);
  if (volume == 1 && !data.contains("cut") && !data.contains("mono") &&
      source.extension() == ".ogg")
    return ReadFile(source);

  Samples samples = Read(source);
  if (data.contains("cut")) Cut(samples, data["cut"].at(0), data["cut"].at(1));
  if (data.contains("mono") && samples.channels > 1)
    MakeMono(samples, data["mono"].get<std::string>() == "left");
  for (float& value : samples.values) value = std::clamp(value * volume, -1.f, 1.f);
  return EncodeOgg(samples);
}

}  // namespace

Baked BakeSound(const Row& row, Sources& sources) {
  std::string folder = row.shared.at("folder").get<std::string>() + "/";
  const Json& variants = row.data.at("files");
  std::vector<std::filesystem::path> found;
  Baked baked;
  baked.facts["files"] = Json::array();
  for (std::size_t i = 0; i < variants.size(); ++i) {
    std::string name = row.key;
    if (variants.size() > 1) name += "_" + std::to_string(i + 1);
    baked.files.push_back({folder + name + ".ogg", {}});
    baked.facts["files"].push_back(baked.files.back().path);
    found.push_back(sources.Find(variants[i].at("file").get<std::string>()));
  }
  // Pieces of music take seconds each.
  OnAllCores(variants.size(),
             [&](std::size_t i) { baked.files[i].bytes = BakeVariant(variants[i], found[i]); });
  for (const char* fact : {"pitch", "loop"})
    if (row.data.contains(fact)) baked.facts[fact] = row.data[fact];
  return baked;
}

Baked BakeFont(const Row& row, Sources& sources) {
  std::filesystem::path source = sources.Find(row.data.at("file").get<std::string>());
  Baked baked;
  baked.files.push_back({"fonts/" + row.key + source.extension().string(), ReadFile(source)});
  return baked;
}

}  // namespace bake
