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
  float pixels = 0;        // font size
  float outline = 0;       // makes the letter larger by this many pixels on all sides
  float shift = 0;         // moves the letter to the right by a fraction of a pixel
  bool thickened = false;  // imitates bold letters, for files without them
  bool slanted = false;    // imitates italic letters, for files without them

  bool operator==(const GlyphShape&) const = default;
};

// The image of a letter. "coverage" says how much of each pixel the letter covers, from 0 to 255,
// from the top row down.
struct GlyphBitmap {
  int width = 0;
  int height = 0;
  // The bitmap's upper left corner, in pixels from the letter's origin on the baseline. "top"
  // counts upwards.
  int left = 0;
  int top = 0;
  std::vector<std::uint8_t> coverage;
};

// A font file. All measures are relative to the font size.
class FontFile {
 public:
  // Makes the fonts in this folder available. A font replaces an earlier one of the same name,
  // unless the earlier one has already been opened.
  static void AddFolder(const std::filesystem::path& folder);
  // Opens a font by the name of its file, without folder and extension. The file stays open until
  // the program ends. Null, with an error in the log, if the font can't be found or read.
  static FontFile* Open(std::string_view name);
  ~FontFile();
  FontFile(const FontFile&) = delete;
  FontFile& operator=(const FontFile&) = delete;

  // Returns 0 when the file lacks the character.
  std::uint32_t GlyphOf(char32_t character) const;
  float Advance(std::uint32_t glyph) const;
  // How much farther apart than usual these two letters stand. Negative if they stand closer
  // together.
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
