#include "engine/device/Cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "engine/device/Unicode.h"

namespace engine {
namespace {

const unsigned char* Bytes(std::string_view data) {
  return reinterpret_cast<const unsigned char*>(data.data());
}
unsigned char* Bytes(std::string& data) { return reinterpret_cast<unsigned char*>(data.data()); }
int Size(std::string_view data) { return static_cast<int>(data.size()); }

using Context = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

void CheckSizes(std::string_view key, std::string_view vector) {
  if (key.size() != 32 || vector.size() != 16) {
    throw std::invalid_argument("the key must have 32 bytes, and the initialization vector 16");
  }
}

}  // namespace

std::array<std::uint8_t, 32> Sha256(std::string_view data) {
  std::array<std::uint8_t, 32> digest{};
  EVP_Digest(data.data(), data.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
  return digest;
}

std::string ToHex(std::string_view data) {
  constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (char c : data) {
    auto byte = static_cast<unsigned char>(c);
    text += digits[byte >> 4];
    text += digits[byte & 15];
  }
  return text;
}

std::string ToBase64(std::string_view data) {
  std::string text((data.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(Bytes(text), Bytes(data), Size(data));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  // Check the characters here: OpenSSL would skip white space, and would accept padding in the
  // middle of the text.
  bool isSound = std::ranges::all_of(text.substr(0, text.size() - padding),
                                     [](char c) { return IsPlain(c) || c == '+' || c == '/'; });
  if (!isSound || text.size() % 4 != 0) return std::nullopt;
  std::string data(text.size() / 4 * 3, '\0');
  EVP_DecodeBlock(Bytes(data), Bytes(text), Size(text));
  data.resize(data.size() - padding);
  return data;
}

std::string RandomBytes(std::size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), Size(bytes)) != 1) {
    throw std::runtime_error("the system has no random bytes");
  }
  return bytes;
}

std::string DeriveKey(std::string_view password, std::string_view salt, int iterations,
                      std::size_t length) {
  std::string key(length, '\0');
  if (PKCS5_PBKDF2_HMAC_SHA1(password.data(), Size(password), Bytes(salt), Size(salt), iterations,
                             Size(key), Bytes(key)) != 1) {
    throw std::runtime_error("no key can be derived");
  }
  return key;
}

std::string Encrypt(std::string_view clear, std::string_view key, std::string_view vector) {
  CheckSizes(key, vector);
  Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string cipher(clear.size() + 16, '\0');
  int size = 0;
  int rest = 0;
  if (EVP_EncryptInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(vector)) !=
          1 ||
      EVP_EncryptUpdate(context.get(), Bytes(cipher), &size, Bytes(clear), Size(clear)) != 1 ||
      EVP_EncryptFinal_ex(context.get(), Bytes(cipher) + size, &rest) != 1) {
    throw std::runtime_error("the text can't be encrypted");
  }
  cipher.resize(static_cast<std::size_t>(size + rest));
  return cipher;
}

std::optional<std::string> Decrypt(std::string_view cipher, std::string_view key,
                                   std::string_view vector) {
  CheckSizes(key, vector);
  Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string clear(cipher.size() + 16, '\0');
  int size = 0;
  int rest = 0;
  EVP_DecryptInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(vector));
  if (EVP_DecryptUpdate(context.get(), Bytes(clear), &size, Bytes(cipher), Size(cipher)) != 1 ||
      EVP_DecryptFinal_ex(context.get(), Bytes(clear) + size, &rest) != 1) {
    return std::nullopt;
  }
  clear.resize(static_cast<std::size_t>(size + rest));
  return clear;
}

}  // namespace engine
