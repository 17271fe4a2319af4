#pragma once

#include <string>
#include <string_view>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"
#include "engine/graphics/text/Font.h"
#include "engine/graphics/text/SpriteSet.h"
#include "engine/graphics/text/TextLayout.h"

namespace engine {

// A text in a canvas, with the tags that TextLayout knows. Fingers go through it, unless
// "takesHits" is on.
class Label : public Graphic, public ILayoutSized {
 public:
  Label() { takesHits = false; }

  // As it was set, with its tags.
  const std::string& Text() const { return text; }
  // Costs nothing when it stays the same, and no memory when it gets no longer.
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
  // Where sprite tags look first.
  Ref<SpriteSet> Sprites() const { return format.sprites; }
  void SetSprites(Ref<SpriteSet> sprites);

  void SetOutlineColor(const engine::Color& newColor);

  // What the text covers. Right at once, also while the label isn't shown.
  Vector2 TextSize() const;
  // The text as it stands in the rectangle now.
  const TextLayout& LaidOut() const;

  std::optional<float> PreferredSize(Axis axis) const override;
  void Paint(const Painting& painting) override;

  static void Describe(Description<Label>& d);

 private:
  template <class T>
  void Change(T TextFormat::*part, const T& value);

  std::string text;
  TextFormat format;
  float outline = 0;  // in units
  engine::Color outlineColor = Color::Hex(0x0c090f);
  mutable TextLayout layout;
  mutable std::optional<float> lineWidth;  // of the text on one line; none: not measured yet
};

}  // namespace engine
