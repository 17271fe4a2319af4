#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Geometry.h"

struct FT_FaceRec_;

namespace engine {

// How one letter is to be drawn.
struct GlyphShape {
  std::uint32_t glyph = 0;
  float pixels = 0;        // size of the type
  float outline = 0;       // grows the letter by this many pixels on all sides
  float shift = 0;         // moves it to the right by a part of a pixel
  bool thickened = false;  // for files that have no bold
  bool slanted = false;    // for files that have no italic

  bool operator==(const GlyphShape&) const = default;
};

// How much of each pixel a letter covers, from the top row down.
struct GlyphBitmap {
  int width = 0;
  int height = 0;
  // From the letter's origin on the baseline to the bitmap's upper left corner, y up.
  int left = 0;
  int top = 0;
  std::vector<std::uint8_t> coverage;
};

// One file of a typeface. Measures are in parts of the type's size, so that they hold at any.
class FontFile {
 public:
  // Fonts in this folder replace others of the same name that haven't been opened yet.
  static void AddFolder(const std::filesystem::path& folder);
  // By its name without folder and ending. Opened once and kept for the whole run; null, with an
  // error in the log, when there is none.
  static FontFile* Open(std::string_view name);
  ~FontFile();
  FontFile(const FontFile&) = delete;
  FontFile& operator=(const FontFile&) = delete;

  // 0 when the file lacks the character.
  std::uint32_t GlyphOf(char32_t character) const;
  float Advance(std::uint32_t glyph) const;
  // What a pair of letters moves closer together, as a negative number, or apart.
  float Kerning(std::uint32_t left, std::uint32_t right) const;
  float CapitalHeight() const { return capitalHeight; }

  GlyphBitmap Draw(const GlyphShape& shape) const;

 private:
  explicit FontFile(FT_FaceRec_* opened);

  FT_FaceRec_* face;
  float unit;
  float capitalHeight;
  mutable std::vector<float> advances;
};

}  // namespace engine
