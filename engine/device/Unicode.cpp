/*
 * Wraps ICU for UTF-8 texts: a text is decoded into code points, each is mapped or tested alone,
 * and the results are encoded again.
 */
#include "engine/device/Unicode.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {
namespace {

UChar32 Code(char32_t character) { return static_cast<UChar32>(character); }

void Append(std::string& text, char32_t character) {
  char bytes[U8_MAX_LENGTH];
  int length = 0;
  UBool failed = false;
  // Surrogates and values above 0x10FFFF can't be encoded; they set the flag and are left out.
  U8_APPEND(bytes, length, U8_MAX_LENGTH, Code(character), failed);
  if (!failed) text.append(bytes, static_cast<std::size_t>(length));
}

std::string Mapped(std::string_view text, char32_t (*map)(char32_t)) {
  std::string mapped;
  // Only an estimate, since case can change the byte count: "Ⱥ" takes two bytes, its lower case
  // three.
  mapped.reserve(text.size());
  for (char32_t character : Characters(text)) Append(mapped, map(character));
  return mapped;
}

}  // namespace

std::u32string Characters(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  std::size_t at = 0;
  while (at < text.size()) {
    UChar32 character;
    // Moves the index past what it has read, at least one byte even if invalid, so the loop ends.
    // For "é" it goes from 0 to 2.
    U8_NEXT_OR_FFFD(text.data(), at, text.size(), character);
    characters += static_cast<char32_t>(character);
  }
  return characters;
}

std::string ToText(std::u32string_view characters) {
  std::string text;
  for (char32_t character : characters) Append(text, character);
  return text;
}

// The parameter type of Mapped picks the overload for single characters here.
std::string ToLower(std::string_view text) { return Mapped(text, &ToLower); }
std::string ToUpper(std::string_view text) { return Mapped(text, &ToUpper); }

char32_t ToLower(char32_t character) { return static_cast<char32_t>(u_tolower(Code(character))); }
// Maps one character to one, so "ß" stays "ß" and doesn't become "SS".
char32_t ToUpper(char32_t character) { return static_cast<char32_t>(u_toupper(Code(character))); }
bool IsWhiteSpace(char32_t character) { return u_isUWhiteSpace(Code(character)); }
bool IsPlain(char c) {
  return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9');
}
bool IsDigit(char32_t character) { return u_charType(Code(character)) == U_DECIMAL_DIGIT_NUMBER; }
bool IsWide(char32_t character) {
  // Characters of ambiguous width, such as Greek letters, count as narrow.
  const int width = u_getIntPropertyValue(Code(character), UCHAR_EAST_ASIAN_WIDTH);
  return width == U_EA_WIDE || width == U_EA_FULLWIDTH;
}

}  // namespace engine
