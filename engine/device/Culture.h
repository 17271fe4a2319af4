#pragma once

#include <concepts>
#include <string>
#include <string_view>

namespace engine {

class DateTime;

// A number as the decimal digits that a text shows of it. A float counts with its seven
// significant digits, and halves are rounded away from zero: 2.5 is written as 3.
struct Decimal {
  Decimal(float value);
  template <std::integral T>
  Decimal(T value) : Decimal(value < 0, std::to_string(value)) {}

  void RoundTo(int decimals);
  bool IsZero() const { return integer.empty() && fraction.empty(); }

  bool isNegative = false;
  bool isFinite = true;
  std::string integer;   // before the decimal mark, empty for numbers below 1
  std::string fraction;  // behind it, without zeros at the end

 private:
  Decimal(bool isBelowZero, const std::string& written);
};

// How a country writes numbers and dates. The interface writes whole numbers and percentages in
// the Ukrainian way on every device, and some values as the device's owner is used to.
class Culture {
 public:
  // 1 234 567,89 with no-break spaces.
  static const Culture& Ukrainian();
  // 1,234,567.89
  static const Culture& Invariant();
  // The one that the device is set to.
  static const Culture& Device();
  // Puts another one in its place, for tests.
  static void SetDevice(Culture culture);

  // By a name like "de_DE.UTF-8". "C" and unknown names give the invariant one.
  explicit Culture(const std::string& name);

  // What the number looks like is told by a format:
  //   ""           its digits, as many as there are
  //   "F2"         with two decimals
  //   "N2"         the same, with the thousands set apart
  //   "+0.0;-#.#"  a pattern, or two, of which the second is for numbers below zero. "0" always
  //                shows a digit, "#" only one that counts; "#,0" sets the thousands apart.
  std::string Format(const Decimal& number, std::string_view format = {}) const;
  // Date and time of day.
  std::string Format(DateTime time) const;

 private:
  struct Shape;

  Culture(std::string name, std::string decimal, std::string group)
      : locale(std::move(name)), decimalMark(std::move(decimal)), groupMark(std::move(group)) {}
  std::string Write(const Decimal& number, const Shape& shape) const;

  std::string locale;
  std::string decimalMark;
  std::string groupMark;
};

// The language that the device is set to, by its English name: "Ukrainian".
std::string SystemLanguage();

}  // namespace engine
