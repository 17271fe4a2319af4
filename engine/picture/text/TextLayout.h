#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/Color.h"

namespace engine {

class DrawList;
class Font;
class Sprite;
class SpriteSet;

enum class TextAlign : std::uint8_t { Left, Center, Right };
enum class TextAnchor : std::uint8_t { Top, Middle, Bottom };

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
};

// What can change with every frame and costs nothing to change.
struct TextPaint {
  Color color;  // of what no tag colours; its opacity holds for everything
  float outline = 0;
  Color outlineColor = Color::Hex(0x0c090f);
};

// Text with tags, broken into lines: where every letter stands, in the unit of the format's size.
// Needs no graphics context to be laid out and measured. Setting it again reuses its memory.
//
// Tags: <color=#rgb|#rrggbb|#rrggbbaa|name> <alpha=#ff> <size=75%> <line-height=50%> <style=Name>
// <b> <i> <s> <sprite=0> <sprite=name>, closed by </color> and so on, each with a stack of its own.
// What isn't known is shown as text.
class TextLayout {
 public:
  static constexpr float unlimited = std::numeric_limits<float>::infinity();

  // Does nothing when all is as it was.
  void Set(std::string_view markup, const TextFormat& format, float width = unlimited);

  // Of the widest line, and of all lines together.
  Vector2 Size() const { return size; }
  int LineCount() const { return static_cast<int>(lines.size()); }

  // Paints the text, aligned in a box, whose coordinates "place" takes to those of the list.
  // "pixelsPerUnit" says how many screen pixels one unit of the box covers, so that the letters
  // are drawn at just that size.
  void Draw(DrawList& list, const Placement& place, const Rect& box, float pixelsPerUnit,
            const TextPaint& paint) const;

  // For text fields: a line of no width before the character that starts at this byte, and the
  // byte whose character starts nearest to a point. Both in the box's coordinates.
  Rect Caret(std::size_t byte, const Rect& box) const;
  std::size_t ByteAt(Vector2 point, const Rect& box) const;

 private:
  struct Line {};
  Vector2 size;
  std::vector<Line> lines;
};

}  // namespace engine
