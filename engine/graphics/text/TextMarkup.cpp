/*
 * Reads a text piece by piece and keeps the style that its tags have set so far. After Start, each
 * call of Next returns one character or sprite, and obeys the style tags that it passes on the
 * way, so the current style is the one for the piece just returned. Open saves the style before
 * each change in a list, and Close restores from it. Whatever isn't a valid tag comes out as
 * ordinary characters.
 */
#include "engine/graphics/text/TextMarkup.h"

#include <unicode/utf8.h>

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/graphics/text/SpriteSet.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/object/ColorText.h"

namespace engine {

namespace {

// The colours that tags can name. They are softer than pure colours, so that they are easy to read
// on dark windows.
constexpr std::pair<std::string_view, unsigned> colorNames[] = {
    {"white", 0xffffff}, {"red", 0xff5a4a}, {"green", 0x7fd957}, {"yellow", 0xffd84d}};

template <class Number>
std::optional<Number> WholeNumber(std::string_view text, int base) {
  Number number = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number, base);
  // from_chars stops at the first character that doesn't fit, so "3x" is refused by comparing the
  // end.
  if (text.empty() || error != std::errc() || stop != end) return std::nullopt;
  return number;
}

// Reads #rgb, #rrggbb, #rrggbbaa, or one of the names above.
std::optional<Color> ReadColor(std::string_view text) {
  for (const auto& [name, hex] : colorNames) {
    if (name == text) return Color::Hex(hex);
  }
  return ColorFromText(text);
}

// Reads "75%" as 0.75.
std::optional<float> ReadPercent(std::string_view text) {
  float number = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, number, std::chars_format::fixed);
  // Exactly one character must follow the number. This is tested before reading it, so "75"
  // without a percent sign doesn't read past the end.
  if (error != std::errc() || stop + 1 != end || *stop != '%' || number < 0) return std::nullopt;
  return number / 100;
}

}  // namespace

void TextMarkup::Start(std::string_view markup, bool withTags, const SpriteSet* set) {
  text = markup;
  at = 0;
  hasTags = withTags;
  sprites = set;
  style = {};
  opened.clear();
}

bool TextMarkup::Next(Piece& piece) {
  while (at < text.size()) {
    piece = {0, nullptr, at};
    if (hasTags && text[at] == '<') {
      // The search also stops at another '<' or a line break. In "a < b <i>c", the first '<' is
      // therefore shown, and <i> still works.
      std::size_t end = text.find_first_of("<>\n", at + 1);
      if (end != std::string_view::npos && text[end] == '>') {
        std::string_view tag = text.substr(at + 1, end - at - 1);
        piece.sprite = FindSprite(tag);
        // If neither accepts the tag, only its '<' is returned below, and the rest follows as text
        // in later calls.
        if (piece.sprite || Obey(tag)) {
          at = end + 1;
          if (piece.sprite) return true;
          continue;
        }
      }
    }
    UChar32 character = 0;
    U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
    // Dropped, so that "\r\n" makes one line break, not two.
    if (character == '\r') continue;
    piece.character = static_cast<char32_t>(character);
    return true;
  }
  return false;
}

TextMarkup::Kind TextMarkup::KindOf(std::string_view name) {
  static constexpr std::pair<std::string_view, Kind> kinds[] = {
      {"color", Kind::Color}, {"alpha", Kind::Alpha},
      {"size", Kind::Size},   {"style", Kind::Style},
      {"b", Kind::Bold},      {"i", Kind::Italic},
      {"s", Kind::Strike},    {"line-height", Kind::LineHeight},
  };
  for (const auto& [known, kind] : kinds) {
    if (known == name) return kind;
  }
  return Kind::None;
}

bool TextMarkup::Obey(std::string_view tag) {
  if (tag.starts_with('/')) {
    Kind kind = KindOf(tag.substr(1));
    // A closing tag without an opening one is hidden as well, though it changes nothing.
    if (kind != Kind::None) Close(kind);
    return kind != Kind::None;
  }
  // Without '=', find returns npos, which min turns into the length of the tag, so the whole tag
  // is the name.
  std::size_t equals = std::min(tag.find('='), tag.size());
  Kind kind = KindOf(tag.substr(0, equals));
  bool hasValue = equals < tag.size();
  bool wantsValue = kind != Kind::Bold && kind != Kind::Italic && kind != Kind::Strike;
  // Refuses <b=1> as well as <size>, which are then shown as text.
  return kind != Kind::None && hasValue == wantsValue &&
         Open(kind, hasValue ? tag.substr(equals + 1) : std::string_view());
}

bool TextMarkup::Open(Kind kind, std::string_view value) {
  LetterStyle before = style;
  auto setColor = [this](const Color& color) {
    style.color = color;
    style.isColored = true;
  };
  switch (kind) {
    case Kind::Color: {
      auto color = ReadColor(value);
      if (!color) return false;
      setColor(*color);
      break;
    }
    case Kind::Alpha: {
      // Takes '#' and two hexadecimal digits: "#80" is 128 / 255, about 0.5.
      auto alpha = value.size() == 3 && value[0] == '#' ? WholeNumber<unsigned>(value.substr(1), 16)
                                                        : std::nullopt;
      if (!alpha) return false;
      style.alpha = static_cast<float>(*alpha) / 255;
      break;
    }
    case Kind::Size:
    case Kind::LineHeight: {
      auto part = ReadPercent(value);
      if (!part) return false;
      (kind == Kind::Size ? style.size : style.lineHeight) = *part;
      break;
    }
    case Kind::Style: {
      const auto& styles = TextSettings::Current().styles;
      auto named = styles.find(std::string(value));
      if (named == styles.end()) return false;
      const TextSettings::Style& look = named->second;
      if (look.color) setColor(*look.color);
      if (look.size) style.size = *look.size;
      // A named style can add bold, italic or strike, but doesn't switch off what an outer tag has
      // set.
      style.bold |= look.bold;
      style.italic |= look.italic;
      style.strike |= look.strike;
      break;
    }
    case Kind::Bold:
      style.bold = true;
      break;
    case Kind::Italic:
      style.italic = true;
      break;
    case Kind::Strike:
      style.strike = true;
      break;
    case Kind::None:
      return false;
  }
  // Only tags that succeeded get here, so a refused one leaves nothing to close.
  opened.push_back({kind, before});
  return true;
}

void TextMarkup::Close(Kind kind) {
  // Finds the latest open tag of this kind, even if others were opened after it. Only the
  // properties of this kind are restored, so tags may overlap: in "<b><i>x</b>y", the y is still
  // italic.
  auto last = std::find_if(opened.rbegin(), opened.rend(),
                           [kind](const Opened& each) { return each.kind == kind; });
  if (last == opened.rend()) return;
  const LetterStyle& before = last->before;
  // A named style can set all of these at once. Opacity and line height aren't among them, so they
  // have their own lines below.
  bool all = kind == Kind::Style;
  if (all || kind == Kind::Color) {
    style.color = before.color;
    style.isColored = before.isColored;
  }
  if (all || kind == Kind::Size) style.size = before.size;
  if (all || kind == Kind::Bold) style.bold = before.bold;
  if (all || kind == Kind::Italic) style.italic = before.italic;
  if (all || kind == Kind::Strike) style.strike = before.strike;
  if (kind == Kind::Alpha) style.alpha = before.alpha;
  if (kind == Kind::LineHeight) style.lineHeight = before.lineHeight;
  // The base of a reverse iterator lies one element further on, hence the step before converting.
  opened.erase(std::next(last).base());
}

Sprite* TextMarkup::FindSprite(std::string_view tag) const {
  constexpr std::string_view byNumber = "sprite=";
  constexpr std::string_view byName = "sprite name=";
  const SpriteSet* common = TextSettings::Current().sprites.Get();
  auto find = [&](auto which) -> Sprite* {
    Sprite* own = sprites ? sprites->Find(which) : nullptr;
    // The text's own set comes first, and the common one is asked only if it yields no sprite.
    return own || !common ? own : common->Find(which);
  };
  if (tag.starts_with(byName)) return find(tag.substr(byName.size()));
  if (!tag.starts_with(byNumber)) return nullptr;
  auto number = WholeNumber<std::size_t>(tag.substr(byNumber.size()), 10);
  return number ? find(*number) : nullptr;
}

}  // namespace engine
