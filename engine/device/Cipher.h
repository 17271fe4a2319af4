// Common hash functions, encodings and ciphers. Other programs can read their results.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The strings here can hold any bytes, not only text.

std::array<std::uint8_t, 32> Sha256(std::string_view data);
std::string ToHex(std::string_view data);

std::string ToBase64(std::string_view data);
// Empty if the text isn't Base64.
std::optional<std::string> FromBase64(std::string_view text);

// Cryptographically secure random bytes, for secrets. For random events in the game, use Random.h.
std::string RandomBytes(std::size_t count);

// PBKDF2 with HMAC-SHA1.
std::string DeriveKey(std::string_view password, std::string_view salt, int iterations,
                      std::size_t length);

// AES-256 in CBC mode with PKCS7 padding. The key has 32 bytes, the initialization vector 16.
std::string Encrypt(std::string_view clear, std::string_view key, std::string_view vector);
// Empty if the key or the data is found to be wrong. A wrong key isn't always noticed: the result
// is then random bytes.
std::optional<std::string> Decrypt(std::string_view cipher, std::string_view key,
                                   std::string_view vector);

}  // namespace engine
