/*
 * Converts between Color and hexadecimal text; malformed input gives an empty result, and
 * components out of range are clamped when written.
 */
#include "engine/object/ColorText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

namespace engine {

std::optional<Color> ColorFromText(std::string_view text) {
  if (!text.starts_with('#')) return std::nullopt;
  text.remove_prefix(1);
  unsigned digits = 0;
  const char* end = text.data() + text.size();
  auto [stop, error] = std::from_chars(text.data(), end, digits, 16);
  // Rejects a stray character, as in "#12g", and a number too large for unsigned.
  if (error != std::errc() || stop != end) return std::nullopt;
  switch (text.size()) {
    case 3:
      // Multiplying by 0x11 doubles a digit within its byte, so "#f80" becomes 0xff8800.
      return Color::Hex((digits >> 8 & 15) * 0x110000 + (digits >> 4 & 15) * 0x1100 +
                        (digits & 15) * 0x11);
    case 6:
      return Color::Hex(digits);
    case 8:
      return Color::Hex(digits >> 8, static_cast<float>(digits & 255) / 255);
    default:
      return std::nullopt;
  }
}

std::string HexDigits(const Color& color) {
  auto byte = [](float part) {
    return static_cast<unsigned>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
  };
  // Eight digits and the terminating null.
  char text[9];
  std::snprintf(text, sizeof(text), "%02x%02x%02x%02x", byte(color.r), byte(color.g), byte(color.b),
                byte(color.a));
  return text;
}

}  // namespace engine
