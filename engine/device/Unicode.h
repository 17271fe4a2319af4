// What letters are, in every language of the game. Texts are UTF-8; upper and lower case don't
// depend on the device's language, so that an English "I" is an "i" on every phone.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// One by one. What is no UTF-8 becomes a replacement character.
std::u32string Characters(std::string_view text);
std::string ToText(std::u32string_view characters);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
// Blanks, tabs, line ends, no-break spaces.
bool IsWhiteSpace(char32_t character);
// Of the English alphabet, or a digit.
bool IsPlain(char character);
// A decimal digit of any script.
bool IsDigit(char32_t character);
// Takes up about as much of a line as two English letters, as Korean ones do.
bool IsWide(char32_t character);

}  // namespace engine
