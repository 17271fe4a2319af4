#pragma once

#include <string>
#include <string_view>

namespace game {

// Encrypts a text with a pass phrase, for tools of developers.
class StringCipher {
 public:
  // Returns a random salt, a random initialization vector (32 bytes each) and the encrypted text,
  // together in Base64.
  static std::string Encrypt(std::string_view plainText, std::string_view passPhrase);

  // Encrypts with Rijndael in CBC mode, with PKCS #7 padding. Blocks and keys have 32 bytes, while
  // AES has blocks of 16.
  static std::string Encrypt(std::string_view clear, std::string_view key, std::string_view vector);
};

}  // namespace game
