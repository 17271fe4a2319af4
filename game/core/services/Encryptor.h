#pragma once

#include <string>
#include <string_view>

namespace game {

// Locks saves that leave the device, in the form of those that players have: AES-256 with key and
// vector from the password, and nothing beside the cipher.
class Encryptor {
 public:
  static std::string EncryptBytes(std::string_view clear, std::string_view password);
  // Throws std::runtime_error for another password and for what was never locked.
  static std::string DecryptBytes(std::string_view cipher, std::string_view password);

  // Texts as Base64. Links turn its pluses into blanks, which are understood.
  static std::string Encrypt(std::string_view clear, std::string_view password);
  static std::string Decrypt(std::string_view cipher, std::string_view password);
};

}  // namespace game
