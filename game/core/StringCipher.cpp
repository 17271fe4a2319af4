/*
 * Encrypts a text under a pass phrase with a block cipher built here from its arithmetic. The
 * first Encrypt draws a salt and a vector and derives the key; the second pads the text and chains
 * its blocks through Rijndael. The constructor expands the key once, and the object then serves
 * each block unchanged.
 */
#include "game/core/StringCipher.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>

#include "engine/device/Cipher.h"

namespace game {
namespace {

using Byte = std::uint8_t;

constexpr std::size_t blockSize = 32;
constexpr std::size_t rounds = 14;
using Block = std::array<Byte, blockSize>;  // eight columns of four bytes

// Multiplies by x in the finite field of 256 elements.
constexpr Byte Double(Byte value) {
  // A bit pushed out at the top is folded back in as 0x1b: 0x57 gives 0xae, and 0xae gives 0x47.
  return static_cast<Byte>(value << 1 ^ (value & 0x80 ? 0x1b : 0));
}

constexpr std::array<Byte, 256> MakeSubstitutes() {
  std::array<Byte, 256> substitutes{};
  Byte power = 1, inverse = 1;
  do {
    // The powers of 3 are all elements except 0. `inverse` runs through the powers of 1/3, so it is
    // always the inverse of `power`.
    power = static_cast<Byte>(power ^ Double(power));
    // These steps divide by 3: 1 becomes 3, 15 and 255, and the last one makes it 0xf6, the
    // inverse of 3.
    inverse = static_cast<Byte>(inverse ^ inverse << 1);
    inverse = static_cast<Byte>(inverse ^ inverse << 2);
    inverse = static_cast<Byte>(inverse ^ inverse << 4);
    if (inverse & 0x80) inverse ^= 0x09;
    substitutes[power] = static_cast<Byte>(inverse ^ std::rotl(inverse, 1) ^ std::rotl(inverse, 2) ^
                                           std::rotl(inverse, 3) ^ std::rotl(inverse, 4) ^ 0x63);
  } while (power != 1);
  // 0 has no inverse and the loop never reaches it, so its entry is set here.
  substitutes[0] = 0x63;
  return substitutes;
}
constexpr auto substitutes = MakeSubstitutes();

class Rijndael {
 public:
  explicit Rijndael(std::string_view key) {
    std::copy_n(key.begin(), blockSize, keys.begin());
    Byte constant = 1;
    // Each new column is the one 32 bytes earlier, XORed with the column just before it, which is
    // altered first at two places in every 32 bytes.
    for (std::size_t i = blockSize; i < keys.size(); i += 4) {
      std::array<Byte, 4> column;
      std::copy_n(keys.begin() + static_cast<long>(i) - 4, 4, column.begin());
      if (i % blockSize == 0) {
        std::rotate(column.begin(), column.begin() + 1, column.end());
        for (Byte& byte : column) byte = substitutes[byte];
        column[0] ^= constant;
        constant = Double(constant);
      } else if (i % blockSize == blockSize / 2) {
        for (Byte& byte : column) byte = substitutes[byte];
      }
      for (std::size_t row = 0; row < 4; ++row)
        keys[i + row] = keys[i + row - blockSize] ^ column[row];
    }
  }

  void Encrypt(Block& block) const {
    AddKey(block, 0);
    for (std::size_t round = 1; round <= rounds; ++round) {
      block = SubstituteAndShift(block);
      if (round < rounds) MixColumns(block);
      AddKey(block, round);
    }
  }

 private:
  void AddKey(Block& block, std::size_t round) const {
    for (std::size_t i = 0; i < blockSize; ++i) block[i] ^= keys[round * blockSize + i];
  }
  static Block SubstituteAndShift(const Block& block) {
    constexpr std::size_t shifts[] = {0, 1, 3, 4};  // by how many columns each row is shifted
    Block shifted;
    for (std::size_t i = 0; i < blockSize; ++i) {
      // Byte 2 comes from byte 14, three columns on; byte 30 wraps round to byte 10.
      shifted[i] = substitutes[block[(i + 4 * shifts[i % 4]) % blockSize]];
    }
    return shifted;
  }
  static void MixColumns(Block& block) {
    for (std::size_t i = 0; i < blockSize; i += 4) {
      std::array<Byte, 4> column;
      std::copy_n(block.begin() + static_cast<long>(i), 4, column.begin());
      Byte all = column[0] ^ column[1] ^ column[2] ^ column[3];
      for (std::size_t row = 0; row < 4; ++row) {
        // Reads from the copy, because the block changes while later rows still need the old
        // bytes.
        block[i + row] ^= all ^ Double(column[row] ^ column[(row + 1) % 4]);
      }
    }
  }

  std::array<Byte, blockSize*(rounds + 1)> keys;
};

}  // namespace

std::string StringCipher::Encrypt(std::string_view plainText, std::string_view passPhrase) {
  std::string salt = engine::RandomBytes(blockSize);
  std::string vector = engine::RandomBytes(blockSize);
  std::string key = engine::DeriveKey(passPhrase, salt, 1000, blockSize);
  // The salt and the vector go first, because decryption needs them. A text of 5 bytes makes 96
  // bytes, or 128 characters.
  return engine::ToBase64(salt + vector + Encrypt(plainText, key, vector));
}

std::string StringCipher::Encrypt(std::string_view clear, std::string_view key,
                                  std::string_view vector) {
  const Rijndael cipher(key);
  std::string text(clear);
  // From 1 to 32, never 0: a text of 5 bytes gets 27 bytes of value 27, and one of 32 gets a whole
  // extra block.
  std::size_t missing = blockSize - text.size() % blockSize;
  text.append(missing, static_cast<char>(missing));
  Block block;
  std::copy_n(vector.begin(), blockSize, block.begin());
  for (std::size_t at = 0; at < text.size(); at += blockSize) {
    // The block still holds the previous encrypted block, or the vector at first, so each result
    // depends on all the text before it.
    for (std::size_t i = 0; i < blockSize; ++i) block[i] ^= static_cast<Byte>(text[at + i]);
    cipher.Encrypt(block);
    std::copy(block.begin(), block.end(), text.begin() + static_cast<long>(at));
  }
  return text;
}

}  // namespace game
