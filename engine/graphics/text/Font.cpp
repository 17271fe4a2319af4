#include "engine/graphics/text/Font.h"

#include "engine/content/Describe.h"
#include "engine/graphics/text/FontFile.h"

namespace engine {

ENGINE_CLASS(Font);

void Font::Describe(Description<Font>& font) {
  font.Field("regular", &Font::regular)
      .Field("bold", &Font::bold)
      .Field("italic", &Font::italic)
      .Field("boldItalic", &Font::boldItalic)
      .Field("lineHeight", &Font::lineHeight);
}

const std::vector<std::string>& Font::Names(bool isBold, bool isItalic) const {
  if (isBold) return isItalic ? boldItalic : bold;
  return isItalic ? italic : regular;
}

Font::Letter Font::Find(char32_t character, bool isBold, bool isItalic) const {
  // Open a file only if the files before it lack the character: the font for Korean takes
  // megabytes.
  auto find = [character](const std::vector<std::string>& names) {
    for (const std::string& name : names) {
      const FontFile* file = FontFile::Open(name);
      if (std::uint32_t glyph = file ? file->GlyphOf(character) : 0) return Letter{file, glyph};
    }
    return Letter{};
  };
  if (Letter letter = find(Names(isBold, isItalic)); letter.file) return letter;
  if (Letter letter = find(regular); letter.file) {
    return {letter.file, letter.glyph, isBold, isItalic};
  }
  // No font has the character. Show the first font's sign for missing characters, which is glyph 0.
  return {First(), 0};
}

const FontFile* Font::First() const {
  for (const std::string& name : regular) {
    if (const FontFile* file = FontFile::Open(name)) return file;
  }
  return nullptr;
}

float Font::Ascent() const {
  const FontFile* first = First();
  return (lineHeight + (first ? first->CapitalHeight() : 0)) / 2;
}

}  // namespace engine
