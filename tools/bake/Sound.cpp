/*
 * Turns recipe rows for sounds and fonts into finished files. BakeSound looks up the source paths
 * in the calling thread, then runs BakeVariant for the variants in parallel. There, a file is
 * decoded to floats, goes through the steps that its JSON asks for, is mixed with other layers if
 * there are any, gets its volume limited and is encoded in memory. The steps change one Samples in
 * place, so each must leave its `rate`, `channels` and `values` consistent.
 */
#include "tools/bake/Sound.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "tools/bake/Files.h"
#include "tools/bake/Workers.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

struct Samples {
  int rate = 0, channels = 0;
  std::vector<float> values;  // interleaved: all channels of the first moment, then of the next

  // A moment is one sample of each channel: 2000 values in stereo are 1000 moments. `channels`
  // must not be 0.
  std::size_t Moments() const { return values.size() / channels; }
};

Samples Read(const std::filesystem::path& path) {
  SF_INFO info{};
  SNDFILE* file = sf_open(path.c_str(), SFM_READ, &info);
  if (!file) throw std::runtime_error("can't read " + path.string() + ": " + sf_strerror(nullptr));
  Samples samples{info.samplerate, info.channels, {}};
  samples.values.resize(std::size_t(info.frames) * info.channels);
  // Fewer moments can be decoded than `info.frames` announces. The second resize drops the zeros
  // that would otherwise remain as silence.
  sf_count_t read = sf_readf_float(file, samples.values.data(), info.frames);
  samples.values.resize(std::size_t(read) * info.channels);
  sf_close(file);
  if (samples.values.empty()) throw std::runtime_error(path.string() + " holds no sound");
  return samples;
}

// At 44100 Hz, the times 0.1 and 0.8 become the moments 4410 and 35280, so 30870 moments stay. A
// `to` behind the end means the end.
void Cut(Samples& samples, double from, double to) {
  // Fade in and out: a sound that starts or ends in the middle of a wave clicks.
  static constexpr double fadeSeconds = 0.004;
  auto moment = [&](double seconds) {
    return std::min(std::size_t(seconds * samples.rate), samples.Moments());
  };
  std::size_t first = moment(from), last = moment(to);
  if (first >= last) throw std::runtime_error("\"cut\" leaves nothing");
  // The end goes first: erasing the beginning would shift the moments that `last` counts.
  samples.values.erase(samples.values.begin() + last * samples.channels, samples.values.end());
  samples.values.erase(samples.values.begin(), samples.values.begin() + first * samples.channels);

  // At most half of the moments, so that the two fades of a very short sound don't overlap. At
  // 44100 Hz a fade has 176 moments.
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
    // The average, unlike the sum, can't be louder than the loudest channel.
    mono[i] = leftOnly ? moment[0] : sum / float(samples.channels);
  }
  samples.values = std::move(mono);
  samples.channels = 1;
}

// Changes the pitch and the sample rate. Each new sample is computed from the old ones around it,
// with a filter that removes frequencies which are too high for the new rate.
void Resample(Samples& samples, double pitch, int rate) {
  static constexpr int reach = 12;
  // Old moments per new one. An octave up at the same rate gives 2, so half as many moments
  // remain. From 22050 to 44100 Hz at pitch 1 it is 0.5, which doubles them.
  const double step = pitch * samples.rate / rate;
  // With a step above 1 the filter is stretched, which lowers the highest frequency it lets
  // through: a step of 2 makes it cover 24 old moments on each side instead of 12. It never gets
  // narrower than that.
  const double width = std::max(step, 1.0);
  // The filter reaches beyond both ends of the sound, where this returns silence.
  auto at = [&](std::ptrdiff_t moment, int channel) {
    bool inside = moment >= 0 && moment < std::ptrdiff_t(samples.Moments());
    return inside ? samples.values[moment * samples.channels + channel] : 0.f;
  };
  std::vector<float> values(std::size_t(samples.Moments() / step) * samples.channels);
  for (std::size_t i = 0; i < values.size() / samples.channels; ++i) {
    double middle = i * step;
    for (auto from = std::ptrdiff_t(std::ceil(middle - reach * width));
         from <= middle + reach * width; ++from) {
      double x = (from - middle) / width * std::numbers::pi;
      // A sinc with a Hann window, which brings the weight down to 0 at the edge of the reach. At
      // x = 0 the quotient would be 0 / 0, but its limit is 1. The division by `width` below keeps
      // a stretched filter from making the sound louder.
      double share = x == 0 ? 1 : std::sin(x) / x * (0.5 + 0.5 * std::cos(x / reach));
      for (int channel = 0; channel < samples.channels; ++channel)
        values[i * samples.channels + channel] += float(share / width) * at(from, channel);
    }
  }
  samples.values = std::move(values);
  samples.rate = rate;
}

// Keeps only the frequencies below this one, or only those above it. The others get quieter by 12
// decibels per octave.
void Filter(Samples& samples, double frequency, bool keepsLow) {
  // The part of the way to the new value that `low` moves at each moment: about 0.055 for 400 Hz
  // at a rate of 44100.
  const double share = 1 - std::exp(-2 * std::numbers::pi * frequency / samples.rate);
  for (int pass = 0; pass < 2; ++pass)
    for (int channel = 0; channel < samples.channels; ++channel) {
      // Starts anew for each channel, so that channels don't mix. Each of the two passes gives 6
      // of the 12 decibels.
      double low = 0;
      for (std::size_t i = channel; i < samples.values.size(); i += samples.channels) {
        float& value = samples.values[i];
        low += share * (value - low);
        value = float(keepsLow ? low : value - low);
      }
    }
}

// Counts backwards from the last value. The integer division gives all channels of a moment the
// same strength, and the square makes it 1/4 halfway through the fade. With 0 seconds the loop
// doesn't run, so nothing is divided by 0.
void FadeOut(Samples& samples, double seconds) {
  const std::size_t moments = samples.Moments();
  const std::size_t fade = std::min(std::size_t(seconds * samples.rate), moments);
  for (std::size_t i = 0; i < fade * samples.channels; ++i) {
    float left = float(i / samples.channels) / float(fade);
    samples.values[samples.values.size() - 1 - i] *= left * left;
  }
}

// A string to which the sound library writes as if it were a file.
struct Memory {
  std::string bytes;
  std::size_t at = 0;
};

std::string EncodeOgg(const Samples& samples) {
  static constexpr double quality = 0.5;
  // The encoder copies all samples of one call to its stack, so pass few at a time.
  static constexpr std::size_t most = 4096;

  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return sf_count_t(static_cast<Memory*>(user)->bytes.size()); };
  io.tell = [](void* user) { return sf_count_t(static_cast<Memory*>(user)->at); };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    Memory& memory = *static_cast<Memory*>(user);
    std::size_t from = whence == SEEK_SET   ? 0
                       : whence == SEEK_CUR ? memory.at
                                            : memory.bytes.size();
    // A negative offset wraps around as std::size_t, and the sum wraps back: 100 and an offset of
    // -10 give 90.
    memory.at = from + std::size_t(offset);
    return sf_count_t(memory.at);
  };
  io.read = [](void*, sf_count_t, void*) { return sf_count_t(0); };
  io.write = [](const void* data, sf_count_t count, void* user) {
    Memory& memory = *static_cast<Memory*>(user);
    // Grows only if the data goes past the end. After a seek back, it overwrites what is there.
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
  // Closing writes the rest of the data, so its result counts too, and `bytes` is complete only
  // after it.
  whole &= sf_close(file) == 0;
  if (!whole) throw std::runtime_error("the sound encoder failed");
  return std::move(memory.bytes);
}

// The order matters: "cut" comes before "pitch" and so counts in seconds of the source, while
// "fade" counts in seconds of the result. "volume" is left to the callers.
Samples ReadPiece(const Json& data, const std::filesystem::path& source) {
  Samples samples = Read(source);
  if (data.contains("cut")) Cut(samples, data["cut"].at(0), data["cut"].at(1));
  if (data.contains("mono") && samples.channels > 1)
    MakeMono(samples, data["mono"].get<std::string>() == "left");
  if (data.contains("pitch")) Resample(samples, data["pitch"], samples.rate);
  if (data.contains("above")) Filter(samples, data["above"], false);
  if (data.contains("below")) Filter(samples, data["below"], true);
  if (data.contains("fade")) FadeOut(samples, data["fade"]);
  return samples;
}

// Limits the volume: the loudest parts are compressed instead of clipped, so that a short crack can
// be as loud as a long growl.
float Bend(float value) {
  // Above this value, tanh continues with the same slope and approaches 1, so there is no audible
  // corner: 1.0 becomes about 0.93.
  static constexpr float straight = 0.7f;
  const float over = std::abs(value) - straight;
  if (over <= 0) return value;
  return std::copysign(straight + (1 - straight) * std::tanh(over / (1 - straight)), value);
}

using Paths = std::vector<std::filesystem::path>;

// Returns the JSON entry of each file from which a variant is made: its "layers" or, if it has
// none, the variant itself.
Json Pieces(const Json& variant) { return variant.value("layers", Json::array({variant})); }

// `sources` has one path per layer, in the same order. The sum of the layers may go beyond 1,
// because BakeVariant bends it afterwards.
Samples MixLayers(const Json& layers, const Paths& sources) {
  static constexpr int rate = 44100;
  Samples mixed{rate, 1, {}};
  for (std::size_t layer = 0; layer < layers.size(); ++layer) {
    Samples piece = ReadPiece(layers[layer], sources[layer]);
    if (piece.channels > 1) MakeMono(piece, false);
    if (piece.rate != rate) Resample(piece, 1, rate);
    // The piece is mono at 44100 Hz by now, so 0.03 seconds are 1323 values. The resize fills gaps
    // between layers with zeros.
    const std::size_t at(layers[layer].value("at", 0.0) * rate);
    const auto volume = layers[layer].value("volume", 1.f);
    mixed.values.resize(std::max(mixed.values.size(), at + piece.values.size()));
    for (std::size_t i = 0; i < piece.values.size(); ++i)
      mixed.values[at + i] += volume * piece.values[i];
  }
  return mixed;
}

std::string BakeVariant(const Json& data, const Paths& sources) {
  // An Ogg file with no other field is copied as it is: encoding it again would lose quality.
  if (data.size() == 1 && data.contains("file") && sources[0].extension() == ".ogg")
    return ReadFile(sources[0]);

  Samples samples =
      data.contains("layers") ? MixLayers(data["layers"], sources) : ReadPiece(data, sources[0]);
  const auto volume = data.value("volume", 1.f);
  for (float& value : samples.values) value = Bend(value * volume);
  return EncodeOgg(samples);
}

}  // namespace

Baked BakeSound(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"files"});
  std::string folder = row.shared.at("folder").get<std::string>() + "/";
  const Json& variants = row.data.at("files");
  // The paths and the entries of `baked.files` are complete before the threads start. Each call
  // then writes only the bytes of its own entry, so no lock is needed.
  std::vector<Paths> found(variants.size());
  Baked baked;
  for (std::size_t i = 0; i < variants.size(); ++i) {
    std::string name = row.key;
    if (variants.size() > 1) name += "_" + std::to_string(i + 1);
    baked.files.push_back({folder + name + ".ogg", {}});
    for (const Json& piece : Pieces(variants[i]))
      found[i].push_back(sources.Find(piece.at("file").get<std::string>()));
  }
  // Encoding a piece of music takes seconds, so do it for all variants at the same time.
  OnAllCores(variants.size(),
             [&](std::size_t i) { baked.files[i].bytes = BakeVariant(variants[i], found[i]); });
  return baked;
}

Baked BakeFont(const Row& row, Sources& sources) {
  std::filesystem::path source = sources.Find(row.data.at("file").get<std::string>());
  Baked baked;
  baked.files.push_back({"fonts/" + row.key + source.extension().string(), ReadFile(source)});
  return baked;
}

}  // namespace bake
