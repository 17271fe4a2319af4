// Functions for characters of all languages. Texts are in UTF-8. Upper and lower case don't depend
// on the language of the device, so the lower case of "I" is "i" on every phone.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Splits a text into its characters. Invalid UTF-8 becomes a replacement character.
std::u32string Characters(std::string_view text);
std::string ToText(std::u32string_view characters);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
// Spaces, tabs, line breaks and no-break spaces.
bool IsWhiteSpace(char32_t character);
// Letters of the English alphabet and the digits 0 to 9.
bool IsPlain(char character);
// Decimal digits of any script.
bool IsDigit(char32_t character);
// Characters that are about as wide as two English letters, such as Korean ones.
bool IsWide(char32_t character);

}  // namespace engine
