// What is done to texts before players see them.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/device/Culture.h"
#include "engine/object/Color.h"

namespace game {

// A text or a number that is put into a pattern.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : value(text) {}
  FormatArgument(const std::string& text) : value(std::string_view(text)) {}
  FormatArgument(const char* text) : value(std::string_view(text)) {}
  // A single byte may be a letter or a truth: neither is meant as a number.
  template <class T>
  requires(std::is_arithmetic_v<T> && sizeof(T) > 1) FormatArgument(T number)
      : value(engine::Decimal(number)) {}

  std::string ToText(std::string_view format) const;

 private:
  std::variant<std::string_view, engine::Decimal> value;
};

std::string FormatWith(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// Format("{0} of {1:F1}%", name, chance): numbers are written as the device's owner is used to, in
// the format after the colon if there is one. "{{" gives a brace. A place for which there is no
// argument stays as it is.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatWith(pattern, {FormatArgument(arguments)...});
}

// Every occurrence.
std::string Replace(std::string_view text, std::string_view old, std::string_view replacement);

// <color=#72bd71>text</color>; the opacity is left out.
std::string ColorString(std::string_view text, const engine::Color& color);
// Ends a line and leaves half a line free.
inline const std::string halfLine = "\n<line-height=50%>\n<line-height=100%>";
// RRGGBBAA
std::string GetHex(const engine::Color& color);

std::string FirstCharToLowerCase(std::string_view text);
std::string FirstCharToUpperCase(std::string_view text);
// Makes one blank of every run of white space. None stays at the beginning, one may at the end.
std::string RemoveExtraSpaces(std::string_view text);

// Without accents.
bool IsLatinLetter(char32_t character);
bool IsCyrillicLetter(char32_t character);

}  // namespace game
