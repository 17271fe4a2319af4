// Digests and ciphers, in the standard forms.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// All of these take and give bytes in strings.

std::array<std::uint8_t, 32> Sha256(std::string_view data);
std::string ToHex(std::string_view data);

std::string ToBase64(std::string_view data);
// Nothing for a text that isn't Base64.
std::optional<std::string> FromBase64(std::string_view text);

// For secrets; see Random.h for games of chance.
std::string RandomBytes(std::size_t count);

// PBKDF2 with HMAC-SHA1.
std::string DeriveKey(std::string_view password, std::string_view salt, int iterations,
                      std::size_t length);

// AES-256 in CBC mode with PKCS7 padding: a key of 32 bytes, a vector of 16.
std::string Encrypt(std::string_view clear, std::string_view key, std::string_view vector);
// Nothing when key or data are wrong; a few wrong ones pass by chance.
std::optional<std::string> Decrypt(std::string_view cipher, std::string_view key,
                                   std::string_view vector);

}  // namespace engine
