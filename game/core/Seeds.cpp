/*
 * Keeps a fixed table of named seeds, each tied to a saved preference, and derives further seeds
 * and hashes with SHA-256. GetSeed, SetSeed and SetData look up entries through Find, while
 * GetSeedsData walks the whole table. GenerateRandomSeed goes through SeedOf, and
 * GenerateDoubleHash through GenerateHash.
 */
#include "game/core/Seeds.h"

#include <algorithm>
#include <array>

#include "engine/device/Cipher.h"
#include "engine/device/Random.h"
#include "engine/object/Log.h"

namespace game {
namespace {

using Seed = CachedPrefsValue<int>;

std::array<Seed, 11>& AllSeeds() {
  auto any = [](const char* key) {
    return Seed(key, engine::SharedRandom().Range(INT32_MIN, INT32_MAX));
  };
  // Built on the first call and shared from then on, so each random start value is drawn once per
  // run. GetSeedsData returns the seeds in this order.
  static std::array<Seed, 11> seeds{any("UniqueChestSeed"),
                                    any("GemChestSeed"),
                                    any("BookChestSeed"),
                                    any("CardChestSeed"),
                                    any("chest_seed_1"),
                                    any("chest_seed_2"),
                                    any("present_seed"),
                                    any("CommonEquipmentCraftSeed"),
                                    any("RareEquipmentCraftSeed"),
                                    any("EpicEquipmentCraftSeed"),
                                    any("LegendaryEquipmentCraftSeed")};
  return seeds;
}

Seed* Find(const std::string& key) {
  auto found = std::ranges::find(AllSeeds(), key, &Seed::Key);
  return found == AllSeeds().end() ? nullptr : &*found;
}

Seed* FindOrWarn(const std::string& key) {
  Seed* seed = Find(key);
  if (!seed) engine::LogWarning("There is no seed with the key of " + key);
  return seed;
}

}  // namespace

int Seeds::GetSeed(const std::string& key) {
  Seed* seed = FindOrWarn(key);
  return seed ? seed->Value() : 0;
}

void Seeds::SetSeed(const std::string& key, int value) {
  if (Seed* seed = FindOrWarn(key)) seed->SetValue(value);
}

std::vector<PrefData<int>> Seeds::GetSeedsData() {
  std::vector<PrefData<int>> data;
  for (const Seed& seed : AllSeeds()) data.push_back({seed.Key(), seed.Value()});
  return data;
}

void Seeds::SetData(const std::vector<PrefData<int>>& seeds) {
  for (const auto& [key, value] : seeds) {
    // Skips an unknown key without a warning and goes on with the rest.
    if (Seed* seed = Find(key)) seed->SetValue(value);
  }
}

int Seeds::GenerateRandomSeed(int primarySeed) { return SeedOf(std::to_string(primarySeed)); }

int Seeds::SeedOf(std::string_view text) {
  auto digest = engine::Sha256(text);
  std::uint32_t bits = 0;
  // Takes the first four bytes, lowest first: 01 02 03 04 becomes 0x04030201. If the fourth byte
  // is 0x80 or more, the seed is negative.
  for (std::size_t i = 4; i-- > 0;) bits = bits << 8 | digest[i];
  return static_cast<int>(bits);
}

std::string GenerateHash(std::string_view input, std::string_view salt) {
  auto digest = engine::Sha256(std::string(input) + std::string(salt));
  return engine::ToHex({reinterpret_cast<const char*>(digest.data()), digest.size()});
}

std::string GenerateDoubleHash(std::string_view input, std::string_view salt1,
                               std::string_view salt2) {
  // The inner hash serves as the salt in the form of its 64 hexadecimal characters, not its 32 raw
  // bytes.
  return GenerateHash(input, GenerateHash(salt1, salt2));
}

// The size counts bytes before encoding: 16 bytes give 24 characters.
std::string CreateSalt(std::size_t size) { return engine::ToBase64(engine::RandomBytes(size)); }

}  // namespace game
