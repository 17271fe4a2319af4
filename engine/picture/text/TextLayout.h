#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/text/TextMarkup.h"

namespace engine {

template <class T>
class Description;
class DrawList;
class Font;
class FontFile;
class Material;

ENGINE_ENUM(TextAlign, std::uint8_t, Left, Center, Right);
ENGINE_ENUM(TextAnchor, std::uint8_t, Top, Middle, Bottom);

// What decides where the letters of a text stand. Changing any of it means laying out anew.
struct TextFormat {
  Ref<Font> font;  // none: that of the text settings
  float size = 12;
  TextAlign align = TextAlign::Left;
  TextAnchor anchor = TextAnchor::Top;
  bool wraps = true;
  // Off for what a player types: everything is shown as it stands.
  bool hasTags = true;
  // Where sprite tags look first; then in the set of the text settings.
  Ref<SpriteSet> sprites;

  bool operator==(const TextFormat&) const = default;
  static void Describe(Description<TextFormat>& format);
};

// What can change with every frame and costs nothing to change.
struct TextPaint {
  Color color;  // of what no tag colours; its opacity holds for everything
  float outline = 0;
  Color outlineColor = Color::Hex(0x0c090f);
  Ref<Material> material;
};

// Text with tags, broken into lines: where every letter stands, in the unit of the format's size.
// Needs no graphics context to be laid out and measured. Setting it again reuses its memory, so
// that a number may change with every frame.
//
//   <color=#rgb>, #rrggbb, #rrggbbaa or a name   <alpha=#ff>   <size=75%>   <line-height=50%>
//   <style=Name>   <b>   <i>   <s>   <sprite=0>   <sprite name=Gold>
//
// Each but the sprites holds until </color> and so on, or to the end; what is no tag is shown as
// text. A line's height is that in force where it ends. Lines break at spaces and after hyphens
// between letters, so Korean breaks between words; not at U+00A0, nor between a sprite and what
// follows it.
class TextLayout {
 public:
  static constexpr float unlimited = std::numeric_limits<float>::infinity();

  // Does nothing when all is as it was.
  void Set(std::string_view markup, const TextFormat& format, float width = unlimited);

  // Of the widest line, and of all lines together. A text that shows nothing has none.
  Vector2 Size() const { return letters.size() > 1 ? size : Vector2{}; }
  // What it covers when it is aligned in a box.
  Rect Bounds(const Rect& box) const;
  int LineCount() const { return static_cast<int>(lines.size()); }

  // Paints the text, aligned in a box, whose coordinates "place" takes to those of the list.
  // Letters are drawn for "pixelsPerUnit" screen pixels to a unit of the box; where that is just
  // how "place" scales, they stand on whole pixels, otherwise they are stretched.
  void Draw(DrawList& list, const Placement& place, const Rect& box, float pixelsPerUnit,
            const TextPaint& paint) const;

  // The "pixelsPerUnit" to draw with when an effect shows a text larger or smaller than usual: in a
  // few steps, since letters drawn anew for every frame would cost time and memory.
  static float LetterScale(float shownPixelsPerUnit, float usualPixelsPerUnit);

  // For text fields: a line of no width before the character that starts at this byte, and the
  // byte whose character starts nearest to a point. Both in the box's coordinates.
  Rect Caret(std::size_t byte, const Rect& box) const;
  std::size_t ByteAt(Vector2 point, const Rect& box) const;

 private:
  struct Letter {
    const FontFile* file = nullptr;  // null for sprites and for ends of lines
    Ref<Sprite> sprite;
    char32_t character = 0;
    std::uint32_t glyph = 0;
    std::uint32_t byte = 0;
    std::uint32_t style = 0;
    float x = 0;  // from its line's start
    float advance = 0;
    bool thickened = false;
    bool slanted = false;
  };
  struct Line {
    std::size_t first = 0;
    std::size_t end = 0;
    float width = 0;
    float baseline = 0;  // below the text's top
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
  // Where a line's baseline begins.
  Vector2 Start(const Line& line, const Rect& box) const;

  std::string text;
  TextFormat format;
  float limit = -1;

  TextMarkup markup;
  std::vector<LetterStyle> styles;
  std::vector<Letter> letters;  // the last one is the end of the text
  std::vector<Line> lines;
  Vector2 size;
};

}  // namespace engine
