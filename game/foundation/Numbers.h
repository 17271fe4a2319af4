// Rounding, and how the interface writes numbers: most in the Ukrainian way on every device, the
// values of statistics and the short forms as the device's owner is used to.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/device/Culture.h"

namespace game {

// Towards zero, down and up. What is beyond the range of int gives its nearest end.
int ToInt(double number);
int ToIntFloor(double number);
int ToIntCeil(double number);
// The largest multiple of the step that is not above the number.
int RoundTo(float step, float number);
// Halves go to the even neighbour: 0.25 gives 0.2.
float RoundToOneDecimal(float number);
bool HasDecimals(float number);
inline bool IsDivisible(int number, int by) { return number % by == 0; }
// 0 for a text that is no whole number, or none that an int can hold. Blanks around it don't
// matter.
int ToInt(std::string_view text);

// 1 235
std::string ShowAsInt(float number);
// 12,3%
std::string ShowAsPer(float percent);
// 150 as 1,50
std::string ShowAsCoef(float percent);
// 1 235, with every digit of a whole number
std::string NumberToStringWithSpaces(const engine::Decimal& number);
// +1 235
std::string NumberToStringWithSpacesAndSign(const engine::Decimal& number);
// 99 999, then 123.5k, 1.2m and 1.2b
std::string NumberToStringK(float number);
// The smaller the number, the more decimals: 0.05, 9.9, 120
std::string ToStringStatValue(float number);
// Empty for 0 and less.
std::string ToRoman(int number);
// Writes the digits from this place on, and tells how many there are: for numbers that change every
// frame. There must be room for ten.
int ToCharArray(std::uint32_t number, std::span<char> buffer, int index);

}  // namespace game
