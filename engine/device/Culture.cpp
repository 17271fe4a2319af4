#include "engine/device/Culture.h"

#include <unicode/datefmt.h>
#include <unicode/dcfmtsym.h>
#include <unicode/locid.h>
#include <unicode/timezone.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <optional>

#include "engine/device/DateTime.h"

namespace engine {
namespace {

constexpr std::size_t floatDigits = 7;
// The exact decimal value of a float never has more significant digits than this.
constexpr int allDigits = 112;

// Rounds to this many digits. Returns true if that has added a leading 1, as when 99.9 becomes 100.
bool Round(std::string& digits, std::size_t count) {
  bool up = digits[count] >= '5';
  digits.resize(count);
  if (!up) return false;
  while (count > 0 && digits[count - 1] == '9') digits[--count] = '0';
  if (count > 0) {
    ++digits[count - 1];
    return false;
  }
  digits.insert(digits.begin(), '1');
  return true;
}

void DropZerosAtEnd(std::string& digits) { digits.erase(digits.find_last_not_of('0') + 1); }

// Reads a locale setting such as "uk_UA.UTF-8" from the environment. "matter" is the variable for
// one kind of setting, for example LC_NUMERIC.
std::string FromEnvironment(const char* matter) {
  for (const char* name : {"LC_ALL", matter, "LANG"}) {
    const char* value = std::getenv(name);
    if (value && *value) return value;
  }
  return "C";
}

icu::Locale Locale(const std::string& name) {
  std::string known = name.substr(0, name.find_first_of(".@"));
  if (known == "C" || known == "POSIX") return icu::Locale::getRoot();
  icu::Locale locale(known.c_str());
  // Use the digits 0 to 9 in every language: the game's fonts have no others.
  UErrorCode error = U_ZERO_ERROR;
  locale.setUnicodeKeywordValue("nu", "latn", error);
  return locale;
}

// Replaces narrow no-break spaces by normal ones, since the game's fonts have only those.
std::string Plain(icu::UnicodeString text) {
  std::string plain;
  text.findAndReplace(u"\u202f", u"\u00a0").toUTF8String(plain);
  return plain;
}

std::optional<Culture>& DeviceCulture() {
  static std::optional<Culture> culture;
  return culture;
}

}  // namespace

Decimal::Decimal(float value) : isNegative(std::signbit(value)), isFinite(std::isfinite(value)) {
  if (!isFinite) {
    integer = std::isnan(value) ? "NaN" : "Infinity";
    isNegative = isNegative && !std::isnan(value);
    return;
  }
  if (value == 0) return;
  // The result looks like 1.2345e+03.
  char written[allDigits + 16];
  auto end = std::to_chars(written, written + sizeof(written), std::abs(value),
                           std::chars_format::scientific, allDigits)
                 .ptr;
  // Keep the significant digits and one more for rounding. A string this short needs no allocation.
  std::string digits(1, written[0]);
  digits.append(written + 2, floatDigits);
  const char* power = written + 2 + allDigits + 1;
  int beforeMark = 0;
  std::from_chars(*power == '+' ? power + 1 : power, end, beforeMark);
  ++beforeMark;
  if (Round(digits, floatDigits)) ++beforeMark;

  if (beforeMark > 0) {
    auto length = static_cast<std::size_t>(beforeMark);
    if (digits.size() < length) digits.resize(length, '0');
    integer = digits.substr(0, length);
    fraction = digits.substr(length);
  } else {
    fraction = std::string(static_cast<std::size_t>(-beforeMark), '0') + digits;
  }
  DropZerosAtEnd(fraction);
}

Decimal::Decimal(bool isBelowZero, const std::string& written)
    : isNegative(isBelowZero), integer(written.substr(isBelowZero ? 1 : 0)) {
  if (integer == "0") integer.clear();
}

void Decimal::RoundTo(int decimals) {
  auto kept = static_cast<std::size_t>(decimals);
  if (fraction.size() <= kept) return;
  std::string digits = integer + fraction;
  std::size_t beforeMark = integer.size();
  if (Round(digits, beforeMark + kept)) ++beforeMark;
  integer = digits.substr(0, beforeMark);
  fraction = digits.substr(beforeMark);
  DropZerosAtEnd(fraction);
}

// What a format asks for: the number of digits, and the text around them.
struct Culture::Shape {
  int leastInteger = 1;
  int leastDecimals = 0;
  int mostDecimals = 0;
  bool isGrouped = false;
  std::string_view before;
  std::string_view after;

  static Shape OfPattern(std::string_view pattern) {
    constexpr std::string_view places = "0#.,";
    Shape shape{.leastInteger = 0};
    std::size_t begin = std::min(pattern.find_first_of(places), pattern.size());
    std::size_t end = pattern.find_last_of(places) + 1;
    shape.before = pattern.substr(0, begin);
    if (begin == pattern.size()) return shape;
    shape.after = pattern.substr(end);

    bool isBehindMark = false;
    for (char place : pattern.substr(begin, end - begin)) {
      if (place == '.') {
        isBehindMark = true;
      } else if (place == ',') {
        shape.isGrouped = true;
      } else if (isBehindMark) {
        ++shape.mostDecimals;
        if (place == '0') shape.leastDecimals = shape.mostDecimals;
      } else if (place == '0' || shape.leastInteger > 0) {
        ++shape.leastInteger;
      }
    }
    return shape;
  }
};

const Culture& Culture::Ukrainian() {
  static const Culture culture("uk_UA", ",", "\u00a0");
  return culture;
}

const Culture& Culture::Invariant() {
  static const Culture culture("C", ".", ",");
  return culture;
}

const Culture& Culture::Device() {
  auto& culture = DeviceCulture();
  if (!culture) culture.emplace(FromEnvironment("LC_NUMERIC"));
  return *culture;
}

void Culture::SetDevice(Culture culture) { DeviceCulture() = std::move(culture); }

Culture::Culture(const std::string& name) : Culture(Invariant()) {
  UErrorCode error = U_ZERO_ERROR;
  icu::DecimalFormatSymbols symbols(Locale(name), error);
  if (U_FAILURE(error)) return;
  locale = name;
  decimalMark = Plain(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol));
  groupMark = Plain(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol));
}

std::string Culture::Format(const Decimal& number, std::string_view format) const {
  // A format that asks for more decimals than this must be a mistake.
  constexpr int sensibleDecimals = 99;
  if (!number.isFinite) return (number.isNegative ? "-" : "") + number.integer;
  if (format.empty()) {
    return Write(number, {.mostDecimals = static_cast<int>(number.fraction.size())});
  }
  if (format[0] == 'F' || format[0] == 'N') {
    int decimals = 0;
    std::from_chars(format.data() + 1, format.data() + format.size(), decimals);
    decimals = std::clamp(decimals, 0, sensibleDecimals);
    return Write(
        number,
        {.leastDecimals = decimals, .mostDecimals = decimals, .isGrouped = format[0] == 'N'});
  }
  std::size_t divider = format.find(';');
  if (number.isNegative && divider != format.npos) {
    Shape below = Shape::OfPattern(format.substr(divider + 1));
    Decimal positive = number;
    positive.isNegative = false;
    positive.RoundTo(below.mostDecimals);
    // A number that is rounded to 0 counts as positive.
    if (!positive.IsZero()) return Write(positive, below);
  }
  return Write(number, Shape::OfPattern(format.substr(0, divider)));
}

std::string Culture::Write(const Decimal& number, const Shape& shape) const {
  Decimal rounded = number;
  rounded.RoundTo(shape.mostDecimals);
  std::string text = rounded.isNegative && !rounded.IsZero() ? "-" : "";
  text += shape.before;

  std::string integer = rounded.integer;
  auto least = static_cast<std::size_t>(shape.leastInteger);
  if (integer.size() < least) integer.insert(0, least - integer.size(), '0');
  for (std::size_t i = 0; i < integer.size(); ++i) {
    if (shape.isGrouped && i > 0 && (integer.size() - i) % 3 == 0) text += groupMark;
    text += integer[i];
  }

  std::string fraction = rounded.fraction;
  fraction.resize(std::max(fraction.size(), static_cast<std::size_t>(shape.leastDecimals)), '0');
  if (!fraction.empty()) text += decimalMark + fraction;
  return text + std::string(shape.after);
}

std::string Culture::Format(DateTime time) const {
  constexpr std::int64_t ticksPerMillisecond = DateTime::ticksPerSecond / 1000;
  std::unique_ptr<icu::DateFormat> format(icu::DateFormat::createDateTimeInstance(
      icu::DateFormat::kShort, icu::DateFormat::kMedium, Locale(locale)));
  format->setTimeZone(*icu::TimeZone::getGMT());
  icu::UnicodeString text;
  format->format(
      static_cast<UDate>((time.Ticks() - DateTime(1970, 1, 1).Ticks()) / ticksPerMillisecond),
      text);
  return Plain(text);
}

std::string SystemLanguage() {
  std::string name = FromEnvironment("LC_MESSAGES");
  icu::Locale locale = Locale(name);
  if (locale == icu::Locale::getRoot()) return "English";
  icu::UnicodeString language;
  return Plain(locale.getDisplayLanguage(icu::Locale::getEnglish(), language));
}

}  // namespace engine
