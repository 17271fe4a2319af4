#pragma once

#include <string>
#include <string_view>

namespace game {

// Encrypts backup copies of the save data that leave the device. Players have such copies, so the
// format must not change: AES-256 with a key and an initialization vector made from the password.
// The result contains nothing but the encrypted bytes.
class Encryptor {
 public:
  static std::string EncryptBytes(std::string_view clear, std::string_view password);
  // Throws std::runtime_error if the password is wrong or the data isn't encrypted.
  static std::string DecryptBytes(std::string_view cipher, std::string_view password);

  // Encrypt and decrypt texts, with the encrypted text in Base64. Decrypt also accepts spaces in
  // place of plus signs, because a plus sign in a link becomes a space.
  static std::string Encrypt(std::string_view clear, std::string_view password);
  static std::string Decrypt(std::string_view cipher, std::string_view password);
};

}  // namespace game
