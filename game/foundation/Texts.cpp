#include "game/foundation/Texts.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/device/Unicode.h"
#include "engine/object/ColorText.h"

namespace game {
namespace {

std::string WithFirst(std::string_view text, char32_t (*change)(char32_t)) {
  std::u32string characters = engine::Characters(text);
  if (!characters.empty()) characters[0] = change(characters[0]);
  return engine::ToText(characters);
}

}  // namespace

std::string FormatArgument::ToText(std::string_view format) const {
  if (const auto* text = std::get_if<std::string_view>(&value)) return std::string(*text);
  return engine::Culture::Device().Format(std::get<engine::Decimal>(value), format);
}

std::string FormatWith(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
  std::string text;
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    char character = pattern[i];
    std::size_t end = pattern.find('}', i);
    bool isDoubled = pattern.substr(i + 1, 1) == pattern.substr(i, 1);
    if ((character == '{' || character == '}') && isDoubled) {
      ++i;
    } else if (character == '{' && end != pattern.npos) {
      std::string_view place = pattern.substr(i + 1, end - i - 1);
      std::size_t colon = std::min(place.find(':'), place.size());
      std::size_t index = arguments.size();
      auto read = std::from_chars(place.data(), place.data() + colon, index);
      if (read.ptr == place.data() + colon && index < arguments.size()) {
        std::string_view format = place.substr(std::min(colon + 1, place.size()));
        text += arguments.begin()[index].ToText(format);
        i = end;
        continue;
      }
    }
    text += character;
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view old, std::string_view replacement) {
  std::string replaced;
  while (!old.empty()) {
    std::size_t at = text.find(old);
    if (at == text.npos) break;
    replaced.append(text.substr(0, at)).append(replacement);
    text.remove_prefix(at + old.size());
  }
  return replaced.append(text);
}

std::string ColorString(std::string_view text, const engine::Color& color) {
  std::string colored = "<color=#" + engine::HexDigits(color).substr(0, 6) + ">";
  return colored.append(text).append("</color>");
}

std::string GetHex(const engine::Color& color) { return engine::ToUpper(engine::HexDigits(color)); }

std::string FirstCharToLowerCase(std::string_view text) {
  return WithFirst(text, &engine::ToLower);
}
std::string FirstCharToUpperCase(std::string_view text) {
  return WithFirst(text, &engine::ToUpper);
}

std::string RemoveExtraSpaces(std::string_view text) {
  std::u32string cleaned;
  for (char32_t character : engine::Characters(text)) {
    if (!engine::IsWhiteSpace(character)) {
      cleaned += character;
    } else if (!cleaned.empty() && cleaned.back() != U' ') {
      cleaned += U' ';
    }
  }
  return engine::ToText(cleaned);
}

bool IsLatinLetter(char32_t character) {
  return (character >= U'a' && character <= U'z') || (character >= U'A' && character <= U'Z');
}

bool IsCyrillicLetter(char32_t character) {
  auto isFrom = [character](char32_t first, char32_t last) {
    return character >= first && character <= last;
  };
  return isFrom(0x400, 0x52f) || isFrom(0x1c80, 0x1c8f) || isFrom(0x2de0, 0x2dff) ||
         isFrom(0xa640, 0xa69f);
}

}  // namespace game
