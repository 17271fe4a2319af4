#pragma once

#include <string>
#include <string_view>

namespace game {

// Locks a text with a pass phrase, for developers.
class StringCipher {
 public:
  // Base64 of a random salt and vector of 32 bytes each, and the text itself.
  static std::string Encrypt(std::string_view plainText, std::string_view passPhrase);

  // Rijndael with blocks and keys of 32 bytes (AES has blocks of 16), chained, padded as usual.
  static std::string Encrypt(std::string_view clear, std::string_view key, std::string_view vector);
};

}  // namespace game
