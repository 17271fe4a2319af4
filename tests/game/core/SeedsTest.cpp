/*
 * Pins down what the seed, hash and cipher functions return, so that a change in their results
 * shows up as a different number or text. Where the output carries its own salt, the test reads it
 * back and repeats the calculation with it.
 */
#include "engine/device/Cipher.h"
#include "game/core/Seeds.h"
#include "game/core/StringCipher.h"

namespace game {

// The contents of chests in existing saves depend on these numbers, so they must never change.
TEST(Seeds, FollowFromTheSeedBefore) {
  EXPECT_EQ(Seeds::GenerateRandomSeed(0), 1726737503);
  EXPECT_EQ(Seeds::GenerateRandomSeed(-7), 668168359);
  EXPECT_EQ(Seeds::GenerateRandomSeed(2147483647), -87413353);
}

TEST(Hashes, AreSalted) {
  EXPECT_EQ(GenerateHash("abc", ""),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  // The salt is appended to the text, so only the joined string counts: "a" with "bc" hashes like
  // "abc" with no salt.
  EXPECT_EQ(GenerateHash("a", "bc"), GenerateHash("abc", ""));
  EXPECT_EQ(GenerateDoubleHash("a", "b", "c"), GenerateHash("a" + GenerateHash("bc", ""), ""));
  EXPECT_EQ(engine::FromBase64(CreateSalt(20))->size(), 20u);
  EXPECT_NE(CreateSalt(20), CreateSalt(20));
}

// The expected bytes come from another implementation of Rijndael.
TEST(StringCipher, HasBlocksOf32Bytes) {
  std::string key, vector;
  for (char i = 0; i < 32; ++i) {
    key += i;
    vector += static_cast<char>(100 + i);
  }
  // These 42 bytes are padded to 64, which is two blocks of 32, hence 128 hex digits.
  std::string text = "Quillmor is played from the side, by many.";
  EXPECT_EQ(engine::ToHex(StringCipher::Encrypt(text, key, vector)),
            "6e9a585596e5e2d175593bc99d3d000b08d9bc7a43cccc449d4184d2d3836138"
            "46b466c2ffe431d752bddc711670c64c13c426dd662ef9066ac8c6cdfb52e018");
  // The 128 bytes are 32 of salt, 32 of starting vector and 64 of encrypted text.
  std::string whole = *engine::FromBase64(StringCipher::Encrypt(text, "open"));
  ASSERT_EQ(whole.size(), 128u);
  std::string salt = whole.substr(0, 32);
  EXPECT_EQ(whole.substr(64), StringCipher::Encrypt(text, engine::DeriveKey("open", salt, 1000, 32),
                                                    whole.substr(32, 32)));
}

}  // namespace game
