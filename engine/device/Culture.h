#pragma once

#include <concepts>
#include <string>
#include <string_view>

namespace engine {

class DateTime;

// A number as a series of decimal digits, ready to be written into a text. Keeps seven significant
// digits of a float. Halves are rounded away from zero: 2.5 becomes 3.
struct Decimal {
  Decimal(float value);
  template <std::integral T>
  Decimal(T value) : Decimal(value < 0, std::to_string(value)) {}

  void RoundTo(int decimals);
  bool IsZero() const { return integer.empty() && fraction.empty(); }

  bool isNegative = false;
  bool isFinite = true;
  std::string integer;   // digits before the decimal mark; empty for numbers below 1
  std::string fraction;  // digits after the decimal mark, without zeros at the end

 private:
  Decimal(bool isBelowZero, const std::string& written);
};

// Writes numbers and dates in the form that is usual in a country. The game shows whole numbers and
// percentages in the Ukrainian form on every device. Some other values have the device's own form.
class Culture {
 public:
  // The Ukrainian form: 1 234 567,89 with no-break spaces.
  static const Culture& Ukrainian();
  // The form that is the same on all devices: 1,234,567.89
  static const Culture& Invariant();
  // The culture that the device is set to.
  static const Culture& Device();
  // Replaces the device's culture, for tests.
  static void SetDevice(Culture culture);

  // "name" is a locale name of the operating system, such as "de_DE.UTF-8". "C" and unknown names
  // give the invariant culture.
  explicit Culture(const std::string& name);

  // Writes a number. These formats exist:
  //   ""           all its digits
  //   "F2"         with two decimals
  //   "N2"         with two decimals, and with marks between the thousands
  //   "+0.0;-#.#"  a pattern, or two: the second is for negative numbers. "0" always shows a digit,
  //                "#" hides leading and trailing zeros, and "#,0" adds marks between thousands.
  std::string Format(const Decimal& number, std::string_view format = {}) const;
  // Writes the date and the time of day.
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

// The English name of the language that the device is set to, such as "Ukrainian".
std::string SystemLanguage();

}  // namespace engine
