#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/CachedPrefsValue.h"

namespace game {

// The seeds of rolls that must come out the same again: what a kind of chest holds, what a recipe
// makes. Shared by all characters. One that was never set is a new one in every run.
class Seeds {
 public:
  // 0, with a warning, for a key that isn't one.
  static int GetSeed(const std::string& key);
  static void SetSeed(const std::string& key, int value);
  // In their fixed order, for copies of all that is saved.
  static std::vector<PrefData<int>> GetSeedsData();
  static void SetData(const std::vector<PrefData<int>>& seeds);

  // The seed that follows from another one.
  static int GenerateRandomSeed(int primarySeed);
  // The same for the same text.
  static int SeedOf(std::string_view text);
};

// Salted SHA-256, in lower-case hexadecimal.
std::string GenerateHash(std::string_view input, std::string_view salt);
std::string GenerateDoubleHash(std::string_view input, std::string_view salt1,
                               std::string_view salt2);
// In Base64; as many random bytes as asked for.
std::string CreateSalt(std::size_t size);

}  // namespace game
