/*
 * Checks hashing, key derivation and encryption against fixed results, and that decryption and
 * decoding restore the data.
 */
#include "engine/device/Cipher.h"

namespace engine {

TEST(Cipher, GivesTheStandardResults) {
  auto digest = Sha256("abc");
  EXPECT_EQ(ToHex({reinterpret_cast<char*>(digest.data()), digest.size()}),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");

  // The 48 derived bytes are cut in two: the first 32 are the key, the other 16 the vector.
  std::string derived = DeriveKey("player-1abcdefghijk12", "Tomq Zaxfirle", 1000, 48);
  std::string key = derived.substr(0, 32);
  std::string vector = derived.substr(32);
  EXPECT_EQ(ToHex(key), "9d91492c1ccfac93bb9f97a7a48d52ef09e75a0b68e5cfb02a23f683171e6601");
  EXPECT_EQ(ToHex(vector), "8f7998cf148dadeb441c1e865b8ed696");
  std::string cipher = Encrypt("hello", key, vector);
  EXPECT_EQ(ToHex(cipher), "b5e0a514cc70af809045b7543ad0a8d0");
  EXPECT_EQ(Decrypt(cipher, key, vector), "hello");
  // These 28 bytes don't fill whole 16-byte blocks, so Decrypt gives nullopt. A key of the wrong
  // length makes Encrypt throw instead.
  EXPECT_EQ(Decrypt("not a whole number of blocks", key, vector), std::nullopt);
  EXPECT_THROW(Encrypt("hello", "short", vector), std::invalid_argument);
}

TEST(Cipher, Base64GivesTheSameDataBack) {
  for (const std::string& data : {std::string(), std::string("a"), std::string("ab\0", 3),
                                  RandomBytes(1000), std::string(1000000, 'z')}) {
    EXPECT_EQ(FromBase64(ToBase64(data)), data);
  }
  for (const char* text : {"%%%%", "abc", "====", "a=bc", "QUJD    ", "QUJD\n\n\n\n"}) {
    EXPECT_EQ(FromBase64(text), std::nullopt) << text;
  }
}

}  // namespace engine
