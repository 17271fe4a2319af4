/*
 * Derives the key and the initialization vector from the password alone, so the same password
 * yields the same pair again and nothing has to be stored beside the encrypted bytes. The
 * functions for texts wrap those for bytes: a text becomes UTF-16, is encrypted and ends as
 * Base64, and decryption takes these steps backwards. No state is kept between calls.
 */
#include "game/core/services/Encryptor.h"

#include <algorithm>
#include <stdexcept>

#include "engine/device/Cipher.h"
#include "engine/device/Unicode.h"

namespace game {
namespace {

struct Lock {
  std::string key;
  std::string vector;

  explicit Lock(std::string_view password) {
    constexpr std::string_view salt = "Tomq Zaxfirle";
    constexpr int iterations = 1000;
    constexpr std::size_t keySize = 32, vectorSize = 16;
    // One derivation yields 48 bytes: the first 32 are the key, the last 16 the vector. The vector
    // must be copied out before the key is cut to its length.
    key = engine::DeriveKey(password, salt, iterations, keySize + vectorSize);
    vector = key.substr(keySize);
    key.resize(keySize);
  }
};

// Texts are encrypted as UTF-16 in little-endian order.
std::string ToUtf16(std::string_view text) {
  std::string bytes;
  auto add = [&bytes](char32_t unit) {
    bytes += static_cast<char>(unit & 0xff);
    bytes += static_cast<char>(unit >> 8);
  };
  for (char32_t letter : engine::Characters(text)) {
    if (letter < 0x10000) {
      add(letter);
    } else {
      // Letters above 0xffff take two units of 10 bits each. For 0x1f600 the rest is 0xf600, which
      // gives 0xd83d and 0xde00.
      add(0xd800 + ((letter - 0x10000) >> 10));
      add(0xdc00 + ((letter - 0x10000) & 0x3ff));
    }
  }
  return bytes;
}

std::string FromUtf16(std::string_view bytes) {
  std::u32string letters;
  for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
    // Without the casts to unsigned char, a byte from 0x80 up could be negative and would spoil
    // the higher bits.
    const char32_t unit = static_cast<unsigned char>(bytes[i]) |
                          static_cast<char32_t>(static_cast<unsigned char>(bytes[i + 1])) << 8;
    const bool isSecond = unit >= 0xdc00 && unit < 0xe000 && !letters.empty() &&
                          letters.back() >= 0xd800 && letters.back() < 0xdc00;
    if (isSecond) {
      letters.back() = 0x10000 + ((letters.back() - 0xd800) << 10) + (unit - 0xdc00);
    } else {
      letters += unit;
    }
  }
  return engine::ToText(letters);
}

}  // namespace

std::string Encryptor::EncryptBytes(std::string_view clear, std::string_view password) {
  const Lock lock(password);
  return engine::Encrypt(clear, lock.key, lock.vector);
}

std::string Encryptor::DecryptBytes(std::string_view cipher, std::string_view password) {
  const Lock lock(password);
  auto clear = engine::Decrypt(cipher, lock.key, lock.vector);
  if (!clear) throw std::runtime_error("the password is wrong");
  return std::move(*clear);
}

std::string Encryptor::Encrypt(std::string_view clear, std::string_view password) {
  return engine::ToBase64(EncryptBytes(ToUtf16(clear), password));
}

std::string Encryptor::Decrypt(std::string_view cipher, std::string_view password) {
  std::string text(cipher);
  std::ranges::replace(text, ' ', '+');
  const auto bytes = engine::FromBase64(text);
  if (!bytes) throw std::runtime_error("this text isn't encrypted");
  return FromUtf16(DecryptBytes(*bytes, password));
}

}  // namespace game
