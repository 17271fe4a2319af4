/*
 * Packs strings, unpacks them again, and checks that cut or foreign input gives nullopt.
 */
#include "engine/content/GZip.h"
#include "tests/TestWorld.h"

namespace engine {

TEST(GZip, UnpacksWhatItPacked) {
  for (const std::string& data :
       {std::string(), std::string("a"), std::string("ab\0", 3), std::string(1000000, 'z')}) {
    std::string packed = GZip(data);
    EXPECT_TRUE(IsGZip(packed));
    EXPECT_EQ(GUnzip(packed), data);
    // The gzip trailer has 8 bytes, so cutting 9 also damages the compressed data.
    EXPECT_EQ(GUnzip(packed.substr(0, packed.size() - 9)), std::nullopt);
  }
  EXPECT_EQ(GUnzip(GZip(std::string(1000000, 'z')), 1000), std::nullopt);
  EXPECT_EQ(GUnzip("plain text"), std::nullopt);
  EXPECT_FALSE(IsGZip("\x1f"));
}

}  // namespace engine
