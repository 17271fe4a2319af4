#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "engine/object/Color.h"

namespace engine {

class Sprite;
class SpriteSet;

// The look of a letter, as the tags before it have set it.
struct LetterStyle {
  Color color;
  bool isColored = false;  // if not, the letter has the text's own colour
  float alpha = 1;         // set by <alpha>; colour tags don't change it
  float size = 1;          // relative to the text's own size
  float lineHeight = 1;    // relative to the usual distance between lines
  bool bold = false;
  bool italic = false;
  bool strike = false;

  bool operator==(const LetterStyle&) const = default;
};

// Reads a text with tags, one letter or sprite at a time. Closing tags only end their own kind of
// tag: after <color=red><size=75%></color>, the size is still 75%.
class TextMarkup {
 public:
  struct Piece {
    char32_t character = 0;
    Sprite* sprite = nullptr;
    std::size_t byte = 0;  // where the letter or the sprite's tag begins in the text
  };

  // "set" is the text's own sprite set, or null.
  void Start(std::string_view markup, bool withTags, const SpriteSet* set);
  // Reads the next letter or sprite. Returns false at the end of the text.
  bool Next(Piece& piece);
  const LetterStyle& Style() const { return style; }

 private:
  enum class Kind { Color, Alpha, Size, LineHeight, Style, Bold, Italic, Strike, None };
  struct Opened {
    Kind kind;
    LetterStyle before;
  };

  // Applies a tag, given without its brackets. Returns false if it isn't a valid tag.
  bool Obey(std::string_view tag);
  bool Open(Kind kind, std::string_view value);
  void Close(Kind kind);
  static Kind KindOf(std::string_view name);
  Sprite* FindSprite(std::string_view tag) const;

  std::string_view text;
  std::size_t at = 0;
  bool hasTags = true;
  const SpriteSet* sprites = nullptr;
  LetterStyle style;
  std::vector<Opened> opened;
};

}  // namespace engine
