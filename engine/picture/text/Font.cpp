/*
 * Finds the file and glyph for a character by asking a style's files in order, then the regular
 * ones, and opens each style's files when first asked.
 */
#include "engine/picture/text/Font.h"

#include "engine/content/Describe.h"
#include "engine/picture/text/FontFile.h"

namespace engine {

ENGINE_CLASS(Font);

void Font::Describe(Description<Font>& font) {
  font.Field("regular", &Font::regular)
      .Field("bold", &Font::bold)
      .Field("italic", &Font::italic)
      .Field("boldItalic", &Font::boldItalic)
      .Field("lineHeight", &Font::lineHeight);
}

const std::vector<FontFile*>& Font::Files(bool isBold, bool isItalic) const {
  // Regular is 0, bold 1, italic 2 and both 3, the order of the names below.
  Style& style = styles[isBold + 2 * isItalic];
  if (!style.isOpen) {
    const std::vector<std::string>* names[] = {&regular, &bold, &italic, &boldItalic};
    for (const std::string& name : *names[isBold + 2 * isItalic]) {
      if (FontFile* file = FontFile::Open(name)) style.files.push_back(file);
    }
    // Set even if no file opened, so failures aren't tried again at every letter.
    style.isOpen = true;
  }
  return style.files;
}

Font::Letter Font::Find(char32_t character, bool isBold, bool isItalic) const {
  for (const FontFile* file : Files(isBold, isItalic)) {
    if (std::uint32_t glyph = file->GlyphOf(character)) return {file, glyph};
  }
  const std::vector<FontFile*>& plain = Files(false, false);
  for (const FontFile* file : plain) {
    // Passes on the wanted style, so the regular glyph gets thickened or slanted.
    if (std::uint32_t glyph = file->GlyphOf(character)) return {file, glyph, isBold, isItalic};
  }
  // Nobody has it: the first file's box for what is missing.
  return plain.empty() ? Letter{} : Letter{plain.front(), 0};
}

float Font::Ascent() const {
  const std::vector<FontFile*>& files = Files(false, false);
  float capitals = files.empty() ? 0 : files.front()->CapitalHeight();
  // With lineHeight 1.2 and capitals of 0.7 this is 0.95, which leaves 0.25 above them and 0.25
  // below the baseline.
  return (lineHeight + capitals) / 2;
}

}  // namespace engine
