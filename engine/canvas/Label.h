#pragma once

#include <string>
#include <string_view>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"
#include "engine/graphics/text/Font.h"
#include "engine/graphics/text/SpriteSet.h"
#include "engine/graphics/text/TextLayout.h"

namespace engine {

// Shows a text in a canvas. The text may contain the tags that TextLayout knows. Fingers reach what
// lies behind the label, unless "takesHits" is true.
class Label : public Graphic, public ILayoutSized {
 public:
  Label() { takesHits = false; }

  // The text as it was set, with its tags.
  const std::string& Text() const { return text; }
  // Can be called in each frame. Does nothing if the text hasn't changed, and allocates memory only
  // if the text is longer than every earlier text of this label.
  void SetText(std::string_view newText);

  const TextFormat& Format() const { return format; }
  void SetFormat(const TextFormat& newFormat);
  Ref<engine::Font> Font() const { return format.font; }
  void SetFont(Ref<engine::Font> font);
  float FontSize() const { return format.size; }
  void SetFontSize(float size);
  TextAlign Align() const { return format.align; }
  void SetAlign(TextAlign align);
  TextAnchor Anchor() const { return format.anchor; }
  void SetAnchor(TextAnchor anchor);
  bool Wraps() const { return format.wraps; }
  void SetWraps(bool wraps);
  // The sprites for <sprite> tags in the text; see TextFormat.
  Ref<SpriteSet> Sprites() const { return format.sprites; }
  void SetSprites(Ref<SpriteSet> sprites);

  void SetOutlineColor(const engine::Color& newColor);

  // The size of the text itself, not of the label's rectangle. Always up to date, even while the
  // label isn't shown.
  Vector2 TextSize() const;
  // The text as it is laid out in the current rectangle.
  const TextLayout& LaidOut() const;

  std::optional<float> PreferredSize(Axis axis) const override;
  void Paint(const Painting& painting) override;

  static void Describe(Description<Label>& d);

 private:
  template <class T>
  void Change(T TextFormat::*part, const T& value);

  std::string text;
  TextFormat format;
  float outline = 0;  // width of the outline in canvas units
  engine::Color outlineColor = Color::Hex(0x0c090f);
  mutable TextLayout layout;
  // The width of the text when it is laid out on a single line. Empty until it has been measured.
  mutable std::optional<float> lineWidth;
};

}  // namespace engine
