// Functions that prepare texts for the player.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/device/Culture.h"
#include "engine/object/Color.h"

namespace game {

// A text or a number that Format puts into a pattern.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : value(text) {}
  FormatArgument(const std::string& text) : value(std::string_view(text)) {}
  FormatArgument(const char* text) : value(std::string_view(text)) {}
  // Doesn't accept char and bool, which would be printed as numbers.
  template <class T>
  requires(std::is_arithmetic_v<T> && sizeof(T) > 1) FormatArgument(T number)
      : value(engine::Decimal(number)) {}

  std::string ToText(std::string_view format) const;

 private:
  std::variant<std::string_view, engine::Decimal> value;
};

std::string FormatWith(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// Fills a pattern: Format("{0} of {1:F1}%", name, chance). Numbers are written in the device's
// format; a number format can follow after a colon. "{{" gives a brace. A placeholder without an
// argument stays as it is.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatWith(pattern, {FormatArgument(arguments)...});
}

// Replaces every occurrence.
std::string Replace(std::string_view text, std::string_view old, std::string_view replacement);

// Returns <color=#72bd71>text</color>. The color's opacity is ignored.
std::string ColorString(std::string_view text, const engine::Color& color);
// Ends a line, and leaves a gap of half a line below it.
inline const std::string halfLine = "\n<line-height=50%>\n<line-height=100%>";
// The color as RRGGBBAA.
std::string GetHex(const engine::Color& color);

std::string FirstCharToLowerCase(std::string_view text);
std::string FirstCharToUpperCase(std::string_view text);
// Replaces each run of white space by one space. Removes it at the beginning of the text, but not
// at the end.
std::string RemoveExtraSpaces(std::string_view text);

// Only A to Z and a to z, without accented letters.
bool IsLatinLetter(char32_t character);
bool IsCyrillicLetter(char32_t character);

}  // namespace game
