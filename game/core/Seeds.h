#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/CachedPrefsValue.h"

namespace game {

// The seeds of random results that must not change when the game is restarted, such as the contents
// of a kind of chest or the products of a recipe. All characters share them. Only seeds that were
// set with SetSeed or SetData are saved. Each run of the game chooses the others anew.
class Seeds {
 public:
  // For an unknown key, logs a warning and returns 0.
  static int GetSeed(const std::string& key);
  static void SetSeed(const std::string& key, int value);
  // All seeds in a fixed order, for backup copies of all save data.
  static std::vector<PrefData<int>> GetSeedsData();
  static void SetData(const std::vector<PrefData<int>>& seeds);

  // Returns a seed that depends only on primarySeed.
  static int GenerateRandomSeed(int primarySeed);
  // Returns a seed that depends only on the text.
  static int SeedOf(std::string_view text);
};

// Return the SHA-256 of the input with a salt, in lower-case hexadecimal.
std::string GenerateHash(std::string_view input, std::string_view salt);
std::string GenerateDoubleHash(std::string_view input, std::string_view salt1,
                               std::string_view salt2);
// Returns this many random bytes in Base64.
std::string CreateSalt(std::size_t size);

}  // namespace game
