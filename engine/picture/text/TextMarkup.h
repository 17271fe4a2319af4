#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "engine/object/Color.h"

namespace engine {

class Sprite;
class SpriteSet;

// How the tags before a letter want it to look.
struct LetterStyle {
  Color color;
  bool isColored = false;  // otherwise the text's own colour holds
  float alpha = 1;         // stays when the colour changes
  float size = 1;          // in parts of the text's size, as is the line height
  float lineHeight = 1;
  bool bold = false;
  bool italic = false;
  bool strike = false;

  bool operator==(const LetterStyle&) const = default;
};

// Reads a text with tags one letter or sprite at a time. Every kind of tag has a stack of its
// own, so <color=red><size=75%></color> ends just the colour.
class TextMarkup {
 public:
  struct Piece {
    char32_t character = 0;
    Sprite* sprite = nullptr;
    std::size_t byte = 0;  // where it begins
  };

  // "set" is the text's own sprite set, or null.
  void Start(std::string_view markup, bool withTags, const SpriteSet* set);
  // False at the end of the text.
  bool Next(Piece& piece);
  const LetterStyle& Style() const { return style; }

 private:
  enum class Kind { Color, Alpha, Size, LineHeight, Style, Bold, Italic, Strike, None };
  struct Opened {
    Kind kind;
    LetterStyle before;
  };

  // Obeys a tag, given without its brackets; false when it is none.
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
