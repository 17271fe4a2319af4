/*
 * Checks how numbers, dates and letters are written and read for different countries. Number cases
 * run through Culture::Format and then Shown, which makes no-break spaces visible. Some tests
 * change state that outlives them, namely LC_ALL and the time set by DateTime::SetNow, so they put
 * it back before they end.
 */
#include "engine/device/Culture.h"
#include "engine/device/DateTime.h"
#include "engine/device/Unicode.h"

namespace engine {
namespace {

struct NumberCase {
  Decimal number;
  std::string_view format;
  std::string_view text;  // "_" stands for the no-break space
};

std::string Shown(std::string text) {
  // The no-break space takes two bytes in UTF-8, so two are replaced by one underscore.
  for (std::size_t at; (at = text.find("\u00a0")) != text.npos;) text.replace(at, 2, "_");
  return text;
}

}  // namespace

TEST(Culture, WritesNumbers) {
  // Floats are first rounded to seven digits, and halves go away from zero: 12345665 becomes
  // 12345670. Integers keep all their digits. In a format with two parts, the second is for
  // negative numbers and must write its own minus sign, so -12 with "0;#" gives "12".
  const NumberCase cases[] = {
      {1234.5f, "N0", "1_235"},
      {2.5f, "N0", "3"},
      // With only seven digits, this number is 2.5. So it is rounded up.
      {2.4999998f, "N0", "3"},
      {-0.5f, "N0", "-1"},
      {-0.4f, "N0", "0"},
      {123456789.0f, "N0", "123_456_800"},
      {12345675.0f, "N0", "12_345_680"},
      {12345665.0f, "N0", "12_345_670"},
      {1000000000, "N0", "1_000_000_000"},
      {2147483647, "N0", "2_147_483_647"},
      {std::numeric_limits<std::int64_t>::min(), "F0", "-9223372036854775808"},
      {12.25f, "N1", "12,3"},
      {0.5f, "N2", "0,50"},
      {99.96f, "F1", "100,0"},
      {0.05f, "F1", "0,1"},
      {0.049f, "F1", "0,0"},
      {0.01f, "", "0,01"},
      {0.1f, "", "0,1"},
      {1.0f / 3, "", "0,3333333"},
      {-7.5e9f, "", "-7500000000"},
      {1e-5f, "", "0,00001"},
      {0, "", "0"},
      {std::numeric_limits<float>::denorm_min(), "F2", "0,00"},
      {std::numeric_limits<float>::max(), "F0", "340282300000000000000000000000000000000"},
      {std::nanf(""), "N1", "NaN"},
      {-std::numeric_limits<float>::infinity(), "0;#", "-Infinity"},
      {7.26f, "+0.0;-#.0", "+7,3"},
      {-7.26f, "+0.0;-#.0", "-7,3"},
      {-0.5f, "0.0;#.0", ",5"},
      // This number is rounded to 0. So it gets the sign of the first format, which is for numbers
      // that aren't negative.
      {-0.04f, "+0.0;-#.0", "+0,0"},
      {-12.0f, "0;#", "12"},
      {-12.5f, "0.##", "-12,5"},
      {12.0f, "0.##", "12"},
      {1234567, "#,0", "1_234_567"},
      {0, "#,0", "0"},
      {7, "0000 m", "0007 m"},
      {7.6f, "F-8", "8"},
      {7.6f, "N99999999999", "8"},
  };
  for (const auto& [number, format, text] : cases) {
    EXPECT_EQ(Shown(Culture::Ukrainian().Format(number, format)), text) << format;
  }
  // A huge precision must not produce that many digits, which would fill the memory.
  EXPECT_LT(Culture::Ukrainian().Format(7, "N2147483647").size(), 200u);
}

TEST(Culture, KnowsCountries) {
  auto written = [](const char* name) { return Shown(Culture(name).Format(12345.5f, "N1")); };
  // Unknown names give the same result as "C". An encoding or a modifier after the country doesn't
  // get in the way.
  EXPECT_EQ(written("C"), "12,345.5");
  EXPECT_EQ(written("no such place"), "12,345.5");
  EXPECT_EQ(written("de_DE.UTF-8"), "12.345,5");
  EXPECT_EQ(written("uk_UA.UTF-8"), "12_345,5");
  EXPECT_EQ(written("fr_FR@euro"), "12_345,5");
  EXPECT_EQ(written("ar_EG"), "12,345.5");

  DateTime time(2024, 3, 8, 18, 30, 5);
  EXPECT_EQ(Culture("C").Format(time), "2024-03-08 18:30:05");
  EXPECT_EQ(Culture("uk_UA").Format(time), "08.03.24, 18:30:05");
  EXPECT_EQ(Shown(Culture("en_US").Format(time)), "3/8/24, 6:30:05_PM");
}

TEST(Culture, KnowsTheDevicesLanguage) {
  struct Case {
    const char* locale;
    const char* language;
  };
  const char* before = std::getenv("LC_ALL");
  // The value is copied because setenv may invalidate the pointer from getenv. Afterwards the
  // pointer only tells whether the variable was set.
  std::string restored = before ? before : "";
  for (auto [locale, language] : {Case{"uk_UA.UTF-8", "Ukrainian"}, Case{"pt_BR", "Portuguese"},
                                  Case{"es", "Spanish"}, Case{"C.UTF-8", "English"}}) {
    setenv("LC_ALL", locale, 1);
    EXPECT_EQ(SystemLanguage(), language);
  }
  before ? setenv("LC_ALL", restored.c_str(), 1) : unsetenv("LC_ALL");
}

TEST(Letters, GoBeyondAscii) {
  EXPECT_EQ(ToLower("ЇЖАК Élan ÑU I"), "їжак élan ñu i");
  // The letter ß stays as it is, because its usual capital form is two letters.
  EXPECT_EQ(ToUpper("їжак élan ß 가"), "ЇЖАК ÉLAN ß 가");
  // The stray byte and the unfinished three-byte sequence each become one replacement character.
  EXPECT_EQ(ToText(Characters("a\xff\xe2\x82")), "a\ufffd\ufffd");
  EXPECT_TRUE(IsWhiteSpace(U'\u00a0') && IsWhiteSpace(U'\u3000') && IsWhiteSpace(U'\n'));
  EXPECT_FALSE(IsWhiteSpace(U'a') || IsWhiteSpace(U'\u200b'));
  EXPECT_TRUE(IsDigit(U'7') && IsDigit(U'٣'));
  EXPECT_FALSE(IsDigit(U'½') || IsDigit(U'x'));
  EXPECT_TRUE(IsWide(U'가'));
  EXPECT_FALSE(IsWide(U'x') || IsWide(U'ї') || IsWide(U'\u00a0'));
}

TEST(DateTime, KnowsTheCalendar) {
  DateTime time(2024, 2, 28, 18, 30, 5);
  // Ticks are 100 nanoseconds long and count from the start of year 1: 738943 days and 66605
  // seconds, times 10,000,000.
  EXPECT_EQ(time.Ticks(), 638'447'418'050'000'000);
  EXPECT_EQ(time.DayOfWeek(), DayOfWeek::Wednesday);
  EXPECT_EQ(time.Date().AddDays(2), DateTime(2024, 3, 1));
  EXPECT_EQ(time.AddSeconds(6 * 3600).Day(), 29);
  // The constructor moves a day past the end of the month back to the last day, whereas Parse
  // refuses such a date.
  EXPECT_EQ(DateTime(2023, 2, 30), DateTime(2023, 2, 28));
  EXPECT_EQ(DateTime().Year(), 1);
  EXPECT_EQ(DateTime(9999, 12, 31).Month(), 12);
}

TEST(DateTime, ReadsOnlyRealMoments) {
  EXPECT_EQ(DateTime::Parse("2024-03-05T07:08:09.1234+00:00"), DateTime(2024, 3, 5, 7, 8, 9));
  for (const char* wrong :
       {"", "2024-03-05", "2024-02-30T07:08:09", "2024-13-05T07:08:09", "2024-03-05T24:08:09",
        "0000-03-05T07:08:09", "<html>login</html>..."}) {
    EXPECT_EQ(DateTime::Parse(wrong), std::nullopt) << wrong;
  }
}

TEST(DateTime, FollowsTheDevicesClock) {
  // The clock is read before Now is called, so the expected time is a lower bound. The minute
  // above it leaves room for a slow run.
  std::time_t seconds = std::time(nullptr);
  std::tm local = *std::localtime(&seconds);
  DateTime expected(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
                    local.tm_min, local.tm_sec);
  EXPECT_GE(DateTime::Now(), expected);
  EXPECT_LT(DateTime::Now(), expected.AddSeconds(60));
  DateTime::SetNow(DateTime(2024, 3, 8));
  EXPECT_EQ(DateTime::Now(), DateTime(2024, 3, 8));
  // Without this, later tests in the same process would still get the fixed date.
  DateTime::SetNow(std::nullopt);
}

}  // namespace engine
