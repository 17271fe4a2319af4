/*
 * Keeps a text with its format and lays it out only when a size or a painting is asked for.
 * SetText and SetFormat drop the measured line width and mark the layout; the setters for single
 * parts of the format go through Change to SetFormat. One mutable TextLayout serves both the
 * measurement on a single line and the layout in the rectangle, so its content depends on the last
 * Set call.
 */
#include "engine/canvas/Label.h"

#include "engine/canvas/Canvas.h"
#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"

namespace engine {

ENGINE_CLASS(Label);

void Label::Describe(Description<Label>& d) {
  d.Base<Graphic>()
      .Property("text", &Label::Text, &Label::SetText)
      .Property("font", &Label::Font, &Label::SetFont)
      .Property("size", &Label::FontSize, &Label::SetFontSize)
      .Property("align", &Label::Align, &Label::SetAlign)
      .Property("anchor", &Label::Anchor, &Label::SetAnchor)
      .Property("wraps", &Label::Wraps, &Label::SetWraps)
      .Property("sprites", &Label::Sprites, &Label::SetSprites)
      .Field("outline", &Label::outline)
      .Field("outlineColor", &Label::outlineColor)
      .Method("SetText", &Label::SetText);
}

void Label::SetText(std::string_view newText) {
  if (text == newText) return;
  text.assign(newText);
  lineWidth.reset();
  MarkLayout();
}

void Label::SetFormat(const TextFormat& newFormat) {
  if (format == newFormat) return;
  format = newFormat;
  lineWidth.reset();
  MarkLayout();
}

// Edits a copy, so that SetFormat can compare the old format with the new one and ignore an equal
// value.
template <class T>
void Label::Change(T TextFormat::*part, const T& value) {
  TextFormat changed = format;
  changed.*part = value;
  SetFormat(changed);
}

void Label::SetFont(Ref<engine::Font> font) { Change(&TextFormat::font, font); }
void Label::SetFontSize(float size) { Change(&TextFormat::size, size); }
void Label::SetAlign(TextAlign align) { Change(&TextFormat::align, align); }
void Label::SetAnchor(TextAnchor anchor) { Change(&TextFormat::anchor, anchor); }
void Label::SetWraps(bool wraps) { Change(&TextFormat::wraps, wraps); }
void Label::SetSprites(Ref<SpriteSet> sprites) { Change(&TextFormat::sprites, sprites); }

// The colour changes no size, so a repaint is enough and lineWidth stays valid.
void Label::SetOutlineColor(const engine::Color& newColor) {
  outlineColor = newColor;
  MarkPainting();
}

const TextLayout& Label::LaidOut() const {
  auto* rect = Object().Get<RectTransform>();
  // Set runs on each call because PreferredSize may have left the shared layout at unlimited
  // width.
  layout.Set(text, format, format.wraps && rect ? rect->Width() : TextLayout::unlimited);
  return layout;
}

Vector2 Label::TextSize() const { return LaidOut().Size(); }

std::optional<float> Label::PreferredSize(Axis axis) const {
  // The height isn't kept like lineWidth: it depends on the rectangle's current width if the text
  // wraps.
  if (axis == Axis::Y) return TextSize().y;
  if (!lineWidth) {
    layout.Set(text, format, TextLayout::unlimited);
    lineWidth = layout.Size().x;
  }
  return lineWidth;
}

void Label::Paint(const Painting& painting) {
  if (text.empty()) return;
  const engine::Canvas* canvas = Rect().Canvas();
  float shown = painting.toScreen.y.Length();
  // Without a canvas, both arguments are the same scale.
  float letters = TextLayout::LetterScale(shown, canvas ? canvas->PixelsPerUnit() : shown);
  TextPaint paint;
  paint.color = Color().WithAlpha(Alpha() * painting.alpha);
  paint.outline = outline;
  paint.outlineColor = outlineColor;
  LaidOut().Draw(painting.list, painting.toScreen, Rect().LocalRect(), letters, paint);
}

}  // namespace engine
