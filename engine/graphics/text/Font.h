#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace engine {

class FontFile;

// A typeface in up to four styles. Each style lists the names of font files. A character is taken
// from the first file that has it. If no file of the style does, the character is taken from the
// regular files and thickened or slanted. So a font for Korean has to be listed only once, in
// "regular".
class Font : public Asset {
 public:
  std::vector<std::string> regular{"Lato-Medium", "NanumGothicBold"};
  std::vector<std::string> bold;
  std::vector<std::string> italic;
  std::vector<std::string> boldItalic;
  // The distance from one line to the next, relative to the font size.
  float lineHeight = 1.2f;

  struct Letter {
    const FontFile* file = nullptr;  // null if no font could be read
    std::uint32_t glyph = 0;
    bool thickened = false;
    bool slanted = false;
  };
  Letter Find(char32_t character, bool isBold, bool isItalic) const;

  // How far a line reaches above and below its baseline, relative to the font size. Capitals stand
  // in the middle of the line, so that words look centred.
  float Ascent() const;
  float Descent() const { return lineHeight - Ascent(); }

  static void Describe(Description<Font>& font);

 private:
  const std::vector<std::string>& Names(bool isBold, bool isItalic) const;
  const FontFile* First() const;
};

}  // namespace engine
