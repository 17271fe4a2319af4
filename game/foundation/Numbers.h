// Rounding, and numbers as text for the user interface. Most texts use the Ukrainian number format
// on every device. There are two exceptions, which use the device's format: ToStringStatValue, and
// NumberToStringK when it shortens a number to a text such as "1.2m".
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/device/Culture.h"

namespace game {

// Round towards zero, down and up. A number beyond the range of int gives the nearest int. NaN
// gives 0.
int ToInt(double number);
int ToIntFloor(double number);
int ToIntCeil(double number);
// Rounds down to a multiple of the step: RoundTo(5, 13) gives 10.
int RoundTo(float step, float number);
// Halves are rounded to the even digit: 0.25 gives 0.2.
float RoundToOneDecimal(float number);
bool HasDecimals(float number);
inline bool IsDivisible(int number, int by) { return number % by == 0; }
// Returns 0 if the text isn't a whole number or doesn't fit into an int. Ignores white space around
// the number.
int ToInt(std::string_view text);

// 1235 gives "1 235".
std::string ShowAsInt(float number);
// 12.3 gives "12,3%".
std::string ShowAsPer(float percent);
// 150 gives "1,50".
std::string ShowAsCoef(float percent);
// 1235 gives "1 235". Unlike ShowAsInt, also exact for numbers with many digits.
std::string NumberToStringWithSpaces(const engine::Decimal& number);
// 1235 gives "+1 235".
std::string NumberToStringWithSpacesAndSign(const engine::Decimal& number);
// Up to 99 999 like NumberToStringWithSpaces, then shortened: "123.5k", "1.2m", "1.2b".
std::string NumberToStringK(float number);
// Smaller numbers get more decimals: "0.05", "9.9", "120".
std::string ToStringStatValue(float number);
// Empty for 0 and negative numbers.
std::string ToRoman(int number);
// Writes the number's digits into the buffer, beginning at this index, and returns how many there
// are. Allocates no memory, so it suits numbers that change in each frame. The buffer needs room
// for ten digits.
int ToCharArray(std::uint32_t number, std::span<char> buffer, int index);

}  // namespace game
