/*
 * Turns a text with tags into positioned letters and paints them. Set runs ReadLetters, which gets
 * pieces from the markup reader and stores glyphs, widths and styles, and then BreakLines, which
 * divides the letters into lines and has EndLine measure each. Draw, Bounds, Caret and ByteAt only
 * read that result; they add the alignment in a box through Start, so another box needs no new
 * layout. Painter turns letters into quads, with pictures from the glyph atlas. Within the text, y
 * goes up, while baselines are measured downwards from its top.
 */
#include "engine/graphics/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/text/Font.h"
#include "engine/graphics/text/GlyphAtlas.h"
#include "engine/graphics/text/SpriteSet.h"
#include "engine/graphics/text/TextSettings.h"

namespace engine {

namespace {

// All four are relative to the font size.
constexpr float capitalHeight = 0.72f;
constexpr float spriteHeight = 1.15f;
constexpr float strikeHeight = 0.27f;
constexpr float strikeThickness = 0.07f;

// By how much a line may be longer than the limit. A text that gets exactly the width that was
// measured for it must not wrap because of a rounding error.
constexpr float tolerance = 0.01f;

const Font& FontOf(const TextFormat& format) {
  return format.font ? *format.font : TextSettings::CurrentFont();
}

bool IsSpace(char32_t character) { return character == ' ' || character == '\t'; }
// Setting bit 32 makes capitals small, and the unsigned subtraction turns anything below 'a' into
// a huge number. 'Q' gives 113 - 97 = 16 and passes; '5' wraps around and fails. Everything beyond
// ASCII counts as a letter.
bool IsLetter(char32_t character) { return character > 127 || (character | 32) - 'a' < 26; }

}  // namespace

void TextFormat::Describe(Description<TextFormat>& format) {
  format.Field("font", &TextFormat::font)
      .Field("size", &TextFormat::size)
      .Field("align", &TextFormat::align)
      .Field("anchor", &TextFormat::anchor)
      .Field("wraps", &TextFormat::wraps)
      .Field("hasTags", &TextFormat::hasTags)
      .Field("sprites", &TextFormat::sprites);
}

void TextLayout::Set(std::string_view newText, const TextFormat& newFormat, float width) {
  // The limit starts at -1, so the first call with a width of 0 or more always lays out the text,
  // even an empty one.
  if (limit == width && text == newText && format == newFormat) return;
  text = newText;
  format = newFormat;
  limit = width;
  ReadLetters();
  BreakLines();
}

void TextLayout::ReadLetters() {
  const Font& font = FontOf(format);
  letters.clear();
  styles.clear();
  markup.Start(text, format.hasTags, format.sprites.Get());

  auto add = [this]() -> Letter& {
    // A style is stored only when it differs from the one before, so a run of letters with the
    // same look shares one entry.
    if (styles.empty() || styles.back() != markup.Style()) styles.push_back(markup.Style());
    Letter& letter = letters.emplace_back();
    letter.style = static_cast<std::uint32_t>(styles.size() - 1);
    return letter;
  };
  TextMarkup::Piece piece;
  while (markup.Next(piece)) {
    Letter& letter = add();
    letter.character = piece.character;
    letter.byte = static_cast<std::uint32_t>(piece.byte);
    float letterSize = format.size * markup.Style().size;
    if (piece.sprite) {
      letter.sprite = piece.sprite;
      Vector2 pixels = piece.sprite->pixels.Size();
      // The width follows from the sprite's proportions: a sprite of 32 x 16 pixels in a text of
      // size 20 is 20 * 1.15 * 32 / 16 = 46 wide. Without a height it takes no room.
      if (pixels.y > 0) letter.advance = letterSize * spriteHeight * pixels.x / pixels.y;
      continue;
    }
    if (piece.character == '\n') continue;
    Font::Letter found = font.Find(piece.character == '\t' ? ' ' : piece.character,
                                   markup.Style().bold, markup.Style().italic);
    // A character that no font has stays in the list with no width, so that Caret and ByteAt still
    // know its byte.
    if (!found.file) continue;
    letter.file = found.file;
    letter.glyph = found.glyph;
    letter.thickened = found.thickened;
    letter.slanted = found.slanted;
    letter.advance = letterSize * found.file->Advance(found.glyph);
    if (letters.size() < 2) continue;
    Letter& before = letters[letters.size() - 2];
    // Kerning is added to the advance of the letter before, which moves this one. It applies only
    // if both come from the same file and have the same size.
    if (before.file == letter.file && styles[before.style].size == markup.Style().size) {
      before.advance += letterSize * letter.file->Kerning(before.glyph, letter.glyph);
    }
  }
  // The end mark carries the byte after the last character, where Caret can put the cursor. It
  // also makes BreakLines produce at least one line, even for an empty text.
  add().byte = static_cast<std::uint32_t>(text.size());
}

bool TextLayout::MayBreakAfter(std::size_t index) const {
  char32_t character = letters[index].character;
  bool between = index > 0 && index + 1 < letters.size();
  // A space after a sprite is no place to break, which keeps an icon and the word after it
  // together.
  if (IsSpace(character)) return index == 0 || !letters[index - 1].sprite;
  if (character != '-' && character != U'\u2013' && character != U'\u2014') return false;
  // The dash needs a letter on both sides. Digits don't count, so "3-4" and "-5" stay whole.
  return between && IsLetter(letters[index - 1].character) &&
         IsLetter(letters[index + 1].character);
}

// Goes through the letters once, remembering in breakAt the last place where the line may end. A
// line break belongs to the line that it ends, so a text that ends in one gets a further line with
// only the end mark.
void TextLayout::BreakLines() {
  lines.clear();
  size = {};
  std::size_t first = 0;
  std::size_t breakAt = 0;
  float x = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    bool isLast = i + 1 == letters.size();
    if (letters[i].character == '\n' || isLast) {
      EndLine(first, i + 1);
      first = breakAt = i + 1;
      x = 0;
      continue;
    }
    // Spaces may hang over the limit, and EndLine leaves them out of the width. The first letter
    // of a line stays even if it is too wide; otherwise the loop would never get past it.
    bool isTooLong = format.wraps && !IsSpace(letters[i].character) &&
                     x + letters[i].advance > limit + tolerance && i > first;
    if (isTooLong) {
      // A word that is wider than the whole line is broken wherever the line ends.
      std::size_t end = breakAt > first ? breakAt : i;
      // With a limit of 50 and letters 10 wide, "aaa bbb" gets too long at the second b. The line
      // ends after the space, and "bbb" starts the next one.
      EndLine(first, end);
      first = breakAt = end;
      // Goes back to the first letter of the new line, as the letters after the break must be
      // measured again from x = 0.
      i = end - 1;
      x = 0;
      continue;
    }
    letters[i].x = x;
    x += letters[i].advance;
    if (MayBreakAfter(i)) breakAt = i + 1;
  }
}

void TextLayout::EndLine(std::size_t first, std::size_t end) {
  const Font& font = FontOf(format);
  Line line;
  line.first = first;
  line.end = end;
  float x = 0;
  float largest = 0;
  for (std::size_t i = first; i < end; ++i) {
    Letter& letter = letters[i];
    letter.x = x;
    x += letter.advance;
    // A line break and the end of the text are stored as invisible letters. They count for the
    // line's height only if the line has no other letters.
    bool isShown = letter.file || letter.sprite;
    if (isShown || end - first == 1) largest = std::max(largest, styles[letter.style].size);
    // Only a visible letter extends the width, so spaces at the end don't shift centred or
    // right-aligned lines.
    if (isShown && !IsSpace(letter.character)) line.width = x;
  }
  line.ascent = format.size * largest * font.Ascent();
  line.descent = format.size * largest * font.Descent();
  line.baseline = line.ascent;
  if (!lines.empty()) {
    const Line& above = lines.back();
    // The letter before "first" is the last one of the line above, whose style decides the
    // distance. At 50%, the baselines are half as far apart as the descent above and this ascent
    // would put them.
    float height = styles[letters[first - 1].style].lineHeight;
    line.baseline = above.baseline + (above.descent + line.ascent) * height;
  }
  lines.push_back(line);
  size = {std::max(size.x, line.width), line.baseline + line.descent};
}

Vector2 TextLayout::Start(const Line& line, const Rect& box) const {
  // Begins with the upper left corner of the text and goes down to the baseline at the end. In a
  // box from y = 0 to 100, a text 40 high starts at (0 + 100 + 40) / 2 = 70 for Middle, and at 40
  // for Bottom.
  Vector2 start{box.min.x, box.max.y};
  if (format.align == TextAlign::Center) start.x = (box.min.x + box.max.x - line.width) / 2;
  if (format.align == TextAlign::Right) start.x = box.max.x - line.width;
  if (format.anchor == TextAnchor::Middle) start.y = (box.min.y + box.max.y + size.y) / 2;
  if (format.anchor == TextAnchor::Bottom) start.y = box.min.y + size.y;
  return start - Vector2{0, line.baseline};
}

Rect TextLayout::Bounds(const Rect& box) const {
  // Only the end mark, or nothing at all: the text covers no area, and lines may be empty.
  if (letters.size() <= 1) return {box.Center(), box.Center()};
  Rect bounds{Start(lines[0], box), Start(lines[0], box)};
  for (const Line& line : lines) {
    Vector2 start = Start(line, box);
    bounds = bounds.Including(start + Vector2{0, line.ascent})
                 .Including(start + Vector2{line.width, -line.descent});
  }
  return bounds;
}

Rect TextLayout::Caret(std::size_t byte, const Rect& box) const {
  for (const Line& line : lines) {
    for (std::size_t i = line.first; i < line.end; ++i) {
      // Stops at the first letter that starts at this byte or later. A byte inside a tag thus
      // gives the place after the tag, and one past the end gives the end mark.
      if (letters[i].byte < byte && i + 1 < letters.size()) continue;
      Vector2 at = Start(line, box) + Vector2{letters[i].x, 0};
      return {at - Vector2{0, line.descent}, at + Vector2{0, line.ascent}};
    }
  }
  return {{box.min.x, box.max.y}, {box.min.x, box.max.y}};
}

std::size_t TextLayout::ByteAt(Vector2 point, const Rect& box) const {
  std::size_t nearest = 0;
  for (const Line& line : lines) {
    Vector2 start = Start(line, box);
    float distance = TextLayout::unlimited;
    for (std::size_t i = line.first; i < line.end; ++i) {
      float away = std::abs(start.x + letters[i].x - point.x);
      if (away < distance) {
        distance = away;
        nearest = letters[i].byte;
      }
    }
    // Lines go from top to bottom, so the first one whose lower edge isn't above the point is the
    // right one. Below the text, the last line is used.
    if (point.y >= start.y - line.descent) break;
  }
  return nearest;
}

// Adds letters to a draw list, drawn in the size in which the screen shows them, and aligned to
// whole pixels if possible.
class TextLayout::Painter {
 public:
  Painter(DrawList& target, const Transform2D& to, float pixels, Ref<Material> with)
      : list(target), place(to), pixelsPerUnit(pixels), material(with) {
    auto same = [](float a, float b) { return std::abs(a - b) < 0.001f * std::abs(b); };
    // True only if the transform neither rotates nor skews nor mirrors, and scales by "pixels" to
    // within 0.1%. Only then is a pixel of a picture also a pixel of the target.
    onPixels =
        place.x.y == 0 && place.y.x == 0 && same(place.x.x, pixels) && same(place.y.y, pixels);
  }

  void SetColor(const Color& color) { corner.SetColor(color); }

  // "at" is the letter's origin on the baseline, in the box's coordinates.
  void Add(const Letter& letter, Vector2 at, float size, float outline) {
    if (IsSpace(letter.character)) return;
    GlyphShape shape{letter.glyph,     size * pixelsPerUnit, outline * pixelsPerUnit, 0,
                     letter.thickened, letter.slanted};
    // Written as a negation so that NaN is rejected, too.
    if (!(shape.pixels >= 1 && shape.pixels < 10000)) return;
    // Round the size; the larger the letters, the larger the steps. Otherwise texts that grow
    // smoothly would fill the memory with letters of all sizes.
    float wanted = shape.pixels;
    // The step is 0.5 up to 32 pixels, 1 up to 64, 2 up to 128, and so on. A size of 13.3 becomes
    // 13.5, and 50.3 becomes 50.
    float step = 0.5f;
    while (wanted > 64 * step) step *= 2;
    float nearest = std::round(wanted / step) * step;
    shape.pixels = std::min(nearest, largestGlyph);
    shape.outline = std::round(shape.outline * shape.pixels / wanted * 4) / 4;

    // Letters above the largest size fail the second test. They take the path below, which
    // stretches a picture of 256 pixels.
    if (onPixels && shape.pixels == nearest) {
      // Place small letters at quarters of a pixel: at whole pixels, the gaps between them look
      // uneven.
      Vector2 pixel = place.Point(at);
      float parts = shape.pixels < 48 ? 4 : 1;
      float x = std::round(pixel.x * parts) / parts;
      // The fraction is drawn into the picture, and the quad stays on whole pixels. For small
      // letters, x = 10.3 is rounded to 10.25, which gives a quad at 10 and a shift of 0.25.
      shape.shift = x - std::floor(x);
      const GlyphAtlas::Picture& picture = atlas.Find(*letter.file, shape);
      Vector2 upperLeft = Vector2{std::floor(x), std::round(pixel.y)} + picture.corner;
      Rect corners{{upperLeft.x, upperLeft.y - picture.size.y},
                   {upperLeft.x + picture.size.x, upperLeft.y}};
      // The corners are already in the list's coordinates, so no further transform may be applied.
      AddPicture(picture.texture, picture.uv, corners, Transform2D{});
      return;
    }
    const GlyphAtlas::Picture& picture = atlas.Find(*letter.file, shape);
    // Undoes both the rounding and the upper limit, so the letter gets the exact size that the
    // layout assumed.
    float unitsPerPixel = size / shape.pixels;
    Vector2 upperLeft = at + picture.corner * unitsPerPixel;
    Vector2 extent = picture.size * unitsPerPixel;
    AddPicture(picture.texture, picture.uv,
               {{upperLeft.x, upperLeft.y - extent.y}, {upperLeft.x + extent.x, upperLeft.y}},
               place);
  }

  // Centres the sprite on the height of a capital letter.
  void AddSprite(Ref<Sprite> sprite, Vector2 at, float width, float size, float alpha) {
    Vector2 middle = at + Vector2{width, size * capitalHeight} / 2;
    // The sprite keeps its own colours; only the opacity of the text applies.
    PaintSprite(list, sprite, SpriteFit::Simple,
                Rect::FromCenter(middle, {width, size * spriteHeight}), place, {1, 1, 1, alpha},
                material);
  }

  // Draws a line through the letter, at least one pixel thick.
  void AddStrike(Vector2 at, float width, float size) {
    GlyphAtlas::Picture white = atlas.White();
    // At size 12 and one pixel per unit, the line would be 0.84 pixels thick, and is widened to 1.
    float thickness = std::max(size * strikeThickness, 1 / pixelsPerUnit);
    Vector2 low = at + Vector2{0, size * strikeHeight};
    if (onPixels) {
      Vector2 from = place.Point(low);
      from.y = std::round(from.y);
      Vector2 extent{width * pixelsPerUnit, std::round(thickness * pixelsPerUnit)};
      AddPicture(white.texture, white.uv, {from, from + extent}, Transform2D{});
    } else {
      AddPicture(white.texture, white.uv, {low, low + Vector2{width, thickness}}, place);
    }
  }

 private:
  static constexpr float largestGlyph = 256;

  void AddPicture(Ref<Texture> texture, const Rect& uv, const Rect& corners,
                  const Transform2D& to) {
    if (!texture) return;
    Vertex quad[4] = {corner, corner, corner, corner};
    quad[0].position = to.Point(corners.min);
    quad[1].position = to.Point({corners.max.x, corners.min.y});
    quad[2].position = to.Point(corners.max);
    quad[3].position = to.Point({corners.min.x, corners.max.y});
    // The v coordinate is swapped, because uv.min is the upper left corner of the picture while
    // corners.min is the lower left one of the quad.
    quad[0].uv = {uv.min.x, uv.max.y};
    quad[1].uv = uv.max;
    quad[2].uv = {uv.max.x, uv.min.y};
    quad[3].uv = uv.min;
    list.AddQuad(texture, material, quad);
  }

  DrawList& list;
  // Kept by reference, so the transform must outlive the painter.
  const Transform2D& place;
  float pixelsPerUnit;
  Ref<Material> material;
  bool onPixels;
  Vertex corner;
  GlyphAtlas& atlas = GlyphAtlas::Current();
};

float TextLayout::LetterScale(float shown, float usual) {
  constexpr float stepsToDouble = 2;
  if (!(shown > 0 && usual > 0)) return 0;
  // Counts in steps of a factor of about 1.41 and rounds up, so letters are shrunk rather than
  // enlarged. With usual = 1, shown = 1.3 gives 0.76 steps, thus 1, and a result of 1.41. The 0.01
  // keeps a rounding error from adding a step when both are equal.
  float steps = std::log2(shown / usual) * stepsToDouble;
  return usual * std::exp2(std::ceil(steps - 0.01f) / stepsToDouble);
}

void TextLayout::Draw(DrawList& list, const Transform2D& place, const Rect& box,
                      float pixelsPerUnit, const TextPaint& paint) const {
  Painter painter(list, place, pixelsPerUnit, paint.material);
  // Paint all outlines before all letters, or the outline of a letter would cover its neighbour.
  for (const Line& line : lines) {
    if (paint.outline > 0) DrawLine(painter, line, box, paint, true);
  }
  for (const Line& line : lines) DrawLine(painter, line, box, paint, false);
}

void TextLayout::DrawLine(Painter& painter, const Line& line, const Rect& box,
                          const TextPaint& paint, bool isOutline) const {
  Vector2 start = Start(line, box);
  for (std::size_t i = line.first; i < line.end; ++i) {
    const Letter& letter = letters[i];
    const LetterStyle& style = styles[letter.style];
    // The opacity of the paint is taken out here because the next line multiplies it in for all
    // letters. Otherwise it would count twice for letters without a colour tag.
    Color color = style.isColored ? style.color : paint.color.WithAlpha(1);
    color.a *= style.alpha * paint.color.a;
    if (color.a <= 0) continue;

    Vector2 at = start + Vector2{letter.x, 0};
    float letterSize = format.size * style.size;
    if (isOutline) {
      // The outline fades with its letter, so a transparent letter doesn't leave a visible rim.
      painter.SetColor(paint.outlineColor.WithAlpha(paint.outlineColor.a * color.a));
      if (letter.file) painter.Add(letter, at, letterSize, paint.outline);
    } else if (letter.sprite) {
      painter.AddSprite(letter.sprite, at, letter.advance, letterSize, color.a);
    } else if (letter.file) {
      painter.SetColor(color);
      painter.Add(letter, at, letterSize, 0);
      // The strike is as wide as the advance, so the strikes of neighbouring letters join into one
      // line.
      if (style.strike) painter.AddStrike(at, letter.advance, letterSize);
    }
  }
}

}  // namespace engine
