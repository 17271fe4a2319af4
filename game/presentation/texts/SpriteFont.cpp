/*
 * Splits a text into its UTF-8 characters and looks up a sprite for each in the font's table.
 */
#include "game/presentation/texts/SpriteFont.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(SpriteFont);

engine::Ref<engine::Sprite> SpriteFont::GetSymbol(std::string_view character) const {
  const auto* symbol = Symbols.TryGetValue(std::string(character));
  return symbol ? *symbol : DefaultSymbol;
}

std::vector<engine::Ref<engine::Sprite>> SpriteFont::GetSymbols(std::string_view text) const {
  std::vector<engine::Ref<engine::Sprite>> symbols;
  for (std::size_t begin = 0; begin < text.size();) {
    // In "é7", `end` moves on from 1 to 2, because the second byte of "é" is a continuation byte.
    // So "7" begins at index 2.
    std::size_t end = begin + 1;
    // Skip the continuation bytes of a UTF-8 character.
    while (end < text.size() && (text[end] & 0xc0) == 0x80) ++end;
    // A character without a sprite still adds an entry.
    symbols.push_back(GetSymbol(text.substr(begin, end - begin)));
    begin = end;
  }
  return symbols;
}

void SpriteFont::Describe(engine::Description<SpriteFont>& d) {
  d.Field("DefaultSymbol", &SpriteFont::DefaultSymbol).Field("Symbols", &SpriteFont::Symbols);
}

}  // namespace game
