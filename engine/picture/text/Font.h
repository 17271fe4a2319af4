#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace engine {

class FontFile;

// A typeface in up to four styles. Each names the files that it is drawn from, in the order in
// which they are asked for a character. What a style lacks comes from the regular files,
// thickened or slanted: so Hangul needs to be named once.
class Font : public Asset {
 public:
  std::vector<std::string> regular{"Lato-Medium", "NanumGothicBold"};
  std::vector<std::string> bold;
  std::vector<std::string> italic;
  std::vector<std::string> boldItalic;
  // From one line to the next, in parts of the size.
  float lineHeight = 1.2f;

  struct Letter {
    const FontFile* file = nullptr;  // null when no font at all could be read
    std::uint32_t glyph = 0;
    bool thickened = false;
    bool slanted = false;
  };
  Letter Find(char32_t character, bool isBold, bool isItalic) const;

  // How far a line reaches above and below its baseline, in parts of the size. Capitals stand in
  // the middle of it, so that words are centred as the eye wants them.
  float Ascent() const;
  float Descent() const { return lineHeight - Ascent(); }

  static void Describe(Description<Font>& font);

 private:
  const std::vector<std::string>& Names(bool isBold, bool isItalic) const;
  const FontFile* First() const;
};

}  // namespace engine
