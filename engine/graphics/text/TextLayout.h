#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/graphics/text/TextMarkup.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

template <class T>
class Description;
class DrawList;
class Font;
class FontFile;
class Material;

ENGINE_ENUM(TextAlign, std::uint8_t, Left, Center, Right);
ENGINE_ENUM(TextAnchor, std::uint8_t, Top, Middle, Bottom);

// All settings that decide where the letters of a text stand. If one of them changes, the text is
// laid out again.
struct TextFormat {
  Ref<Font> font;  // null: the font of the TextSettings
  float size = 12;
  TextAlign align = TextAlign::Left;
  TextAnchor anchor = TextAnchor::Top;
  bool wraps = true;
  // False for texts that a player types: tags are then shown as they are typed.
  bool hasTags = true;
  // Where <sprite> tags find their sprites. The set of the TextSettings is searched after this one.
  Ref<SpriteSet> sprites;

  bool operator==(const TextFormat&) const = default;
  static void Describe(Description<TextFormat>& format);
};

// Settings that don't change where letters stand. They can change in every frame at no cost.
struct TextPaint {
  Color color;  // for letters without a colour tag; its opacity applies to all letters
  float outline = 0;
  Color outlineColor = Color::Hex(0x0c090f);
  Ref<Material> material;
};

// Lays out a text with tags: breaks it into lines, and finds the position of each letter. All
// measures are in the unit of TextFormat::size. Neither laying out nor measuring needs a graphics
// context. Setting another text reuses the memory, so that a number may change in every frame.
//
//   <color=#rgb>, #rrggbb, #rrggbbaa or a name   <alpha=#ff>   <size=75%>   <line-height=50%>
//   <style=Name>   <b>   <i>   <s>   <sprite=0>   <sprite name=Gold>
//
// A tag applies until its closing tag, such as </color>, or to the end of the text. Unknown tags
// are shown as text. The distance between two lines depends on the <line-height> that applies at
// the end of the upper one.
//
// Lines break at spaces, and after hyphens between letters. Korean text, too, breaks only there. A
// line never breaks at a no-break space (U+00A0), nor between a sprite and the word after it.
class TextLayout {
 public:
  static constexpr float unlimited = std::numeric_limits<float>::infinity();

  // Does nothing if text, format and width are the same as before.
  void Set(std::string_view markup, const TextFormat& format, float width = unlimited);

  // The width of the widest line, and the height of all lines together. (0, 0) if the text is
  // empty.
  Vector2 Size() const { return letters.size() > 1 ? size : Vector2{}; }
  // The area that the text covers when it is aligned in this box.
  Rect Bounds(const Rect& box) const;
  int LineCount() const { return static_cast<int>(lines.size()); }

  // Paints the text, aligned in a box. "place" converts the box's coordinates to those of the list.
  //
  // "pixelsPerUnit" is the resolution of the letters, in screen pixels per unit of the box. If
  // "place" scales by the same factor, the letters are aligned to whole pixels, and look sharp.
  // Otherwise they are stretched.
  void Draw(DrawList& list, const Transform2D& place, const Rect& box, float pixelsPerUnit,
            const TextPaint& paint) const;

  // The "pixelsPerUnit" to pass to Draw while an effect shows a text larger or smaller than usual.
  // This value changes only in a few steps: drawing all letters anew in every frame would take too
  // much time and memory.
  static float LetterScale(float shownPixelsPerUnit, float usualPixelsPerUnit);

  // For text fields. Caret returns the place of the cursor as a rectangle without width, in the
  // box's coordinates. The cursor stands before the character that starts at this byte. ByteAt does
  // the reverse: it finds the character nearest to a point, and returns the byte at which that
  // character starts.
  Rect Caret(std::size_t byte, const Rect& box) const;
  std::size_t ByteAt(Vector2 point, const Rect& box) const;

 private:
  struct Letter {
    const FontFile* file = nullptr;  // null for sprites and line breaks
    Ref<Sprite> sprite;
    char32_t character = 0;
    std::uint32_t glyph = 0;
    std::uint32_t byte = 0;
    std::uint32_t style = 0;
    float x = 0;  // from the start of its line
    float advance = 0;
    bool thickened = false;
    bool slanted = false;
  };
  struct Line {
    std::size_t first = 0;
    std::size_t end = 0;
    float width = 0;
    float baseline = 0;  // distance from the top of the text
    float ascent = 0;
    float descent = 0;
  };
  class Painter;

  void ReadLetters();
  void BreakLines();
  void EndLine(std::size_t first, std::size_t end);
  bool MayBreakAfter(std::size_t index) const;
  void DrawLine(Painter& painter, const Line& line, const Rect& box, const TextPaint& paint,
                bool isOutline) const;
  // The left end of the line's baseline.
  Vector2 Start(const Line& line, const Rect& box) const;

  std::string text;
  TextFormat format;
  float limit = -1;

  TextMarkup markup;
  std::vector<LetterStyle> styles;
  std::vector<Letter> letters;  // the last one marks the end of the text
  std::vector<Line> lines;
  Vector2 size;
};

}  // namespace engine
