#include "game/foundation/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace game {

using engine::Culture;

int ToInt(double number) {
  using Int = std::numeric_limits<int>;
  if (std::isnan(number)) return 0;
  return static_cast<int>(std::clamp<double>(number, Int::min(), Int::max()));
}

int ToInt(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
  text = text.substr(0, text.find_last_not_of(blanks) + 1);
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  int number = 0;
  auto read = std::from_chars(text.data(), text.data() + text.size(), number);
  return read.ec == std::errc() && read.ptr == text.data() + text.size() ? number : 0;
}

int ToIntFloor(double number) { return ToInt(std::floor(number)); }
int ToIntCeil(double number) { return ToInt(std::ceil(number)); }

int RoundTo(float step, float number) {
  return ToInt(static_cast<double>(step) * std::floor(number / step));
}

float RoundToOneDecimal(float number) { return std::nearbyint(number * 10) / 10; }
bool HasDecimals(float number) { return std::fmod(number, 1.0f) != 0; }

std::string ShowAsInt(float number) { return Culture::Ukrainian().Format(number, "N0"); }
std::string ShowAsPer(float percent) { return Culture::Ukrainian().Format(percent, "N1") + "%"; }
std::string ShowAsCoef(float percent) { return Culture::Ukrainian().Format(percent / 100, "N2"); }

std::string NumberToStringWithSpaces(const engine::Decimal& number) {
  return Culture::Ukrainian().Format(number, "N0");
}

std::string NumberToStringWithSpacesAndSign(const engine::Decimal& number) {
  bool isPositive = !number.isNegative && !number.IsZero();
  return (isPositive ? "+" : "") + NumberToStringWithSpaces(number);
}

std::string NumberToStringK(float number) {
  auto shortened = [number](float unit, const char* letter) {
    return Culture::Device().Format(number / unit, "F1") + letter;
  };
  if (number > 1e9f) return shortened(1e9f, "b");
  if (number > 999'999) return shortened(1e6f, "m");
  if (number > 99'999) return shortened(1e3f, "k");
  return NumberToStringWithSpaces(number);
}

std::string ToStringStatValue(float number) {
  float size = std::abs(number);
  return Culture::Device().Format(number, size < 0.1f ? "F2" : size < 10 ? "F1" : "F0");
}

std::string ToRoman(int number) {
  struct Numeral {
    int value;
    const char* letters;
  };
  constexpr Numeral numerals[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"},
                                  {90, "XC"},  {50, "L"},   {40, "XL"}, {10, "X"},   {9, "IX"},
                                  {5, "V"},    {4, "IV"},   {1, "I"}};
  std::string roman;
  for (const auto& [value, letters] : numerals) {
    for (; number >= value; number -= value) roman += letters;
  }
  return roman;
}

int ToCharArray(std::uint32_t number, std::span<char> buffer, int index) {
  char* begin = buffer.subspan(static_cast<std::size_t>(index), 10).data();
  return static_cast<int>(std::to_chars(begin, begin + 10, number).ptr - begin);
}

}  // namespace game
