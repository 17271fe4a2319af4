/*
 * Tests how numbers, texts, colors, dates and directions are turned into what the player sees or
 * the game counts with. Check compares whole tables of results, and the Texts fixture fixes the
 * device's number format for them. The tests below the two that use the fixture don't depend on
 * that format. The dates are fixed as well, so no result depends on the day of the run.
 */
#include <limits>

#include "engine/content/Describe.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Directions.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/foundation/deprecated/TimePeriod.h"

namespace game {
namespace {

struct Case {
  std::string text;
  std::string_view expected;  // "_" stands for a no-break space
};

// The texts are made while the list of cases is being built, before this function runs, so the
// number format has to be set before the call.
void Check(std::initializer_list<Case> cases) {
  for (const auto& [text, expected] : cases) {
    EXPECT_EQ(text, Replace(expected, "_", "\u00a0"));
  }
}

// In these tests, numbers in the device's format always have a decimal point, whatever language the
// device really has.
class Texts : public testing::Test {
 protected:
  Texts() { engine::Culture::SetDevice(engine::Culture::Invariant()); }
  ~Texts() override { engine::Culture::SetDevice(before); }

 private:
  // Initialized before the constructor's body runs, so it still gets the device's real format,
  // which the destructor puts back for other tests.
  engine::Culture before = engine::Culture::Device();
};

}  // namespace

// Some results surprise. ShowAsInt keeps about seven digits, so 123,456,789 ends in 800. ShowAsPer
// and ShowAsCoef write a comma even though the device has a point. The sign comes from the number
// before rounding, so 0.3 gives "+0", but -0.3 gives a plain "0". NumberToStringK chooses its unit
// before rounding, so 999,950 becomes "1000.0k", and it never shortens negative numbers here.
TEST_F(Texts, ShowNumbers) {
  Check({
      {ShowAsInt(2.4999998f), "3"},
      {ShowAsInt(0.5f), "1"},
      {ShowAsInt(-0.5f), "-1"},
      {ShowAsInt(-0.4f), "0"},
      {ShowAsInt(123'456'789), "123_456_800"},
      {ShowAsPer(12.25f), "12,3%"},
      {ShowAsCoef(150), "1,50"},
      {NumberToStringWithSpaces(1'000'000'007), "1_000_000_007"},
      {NumberToStringWithSpacesAndSign(0.3f), "+0"},
      {NumberToStringWithSpacesAndSign(-0.3f), "0"},
      {NumberToStringWithSpacesAndSign(0.7f), "+1"},
      {NumberToStringWithSpacesAndSign(-1500), "-1_500"},
      {NumberToStringWithSpacesAndSign(0), "0"},
      {NumberToStringK(99'999), "99_999"},
      {NumberToStringK(100'000), "100.0k"},
      {NumberToStringK(123'450), "123.5k"},
      {NumberToStringK(999'950), "1000.0k"},
      {NumberToStringK(1'000'000), "1.0m"},
      {NumberToStringK(1e9f), "1000.0m"},
      {NumberToStringK(2.5e9f), "2.5b"},
      {NumberToStringK(-250'000), "-250_000"},
      {ToStringStatValue(0.05f), "0.05"},
      {ToStringStatValue(-9.99f), "-10.0"},
      {ToStringStatValue(12.5f), "13"},
      {ToRoman(0), ""},
      {ToRoman(49), "XLIX"},
      {ToRoman(1994), "MCMXCIV"},
      {ToRoman(4000), "MMMM"},
  });
  // Shows that NumberToStringK does follow the device. The fixture's destructor undoes the change.
  engine::Culture::SetDevice(engine::Culture::Ukrainian());
  EXPECT_EQ(NumberToStringK(125'000), "125,0k");
}

// Format leaves a placeholder as it stands if it has no argument for it, and doubled braces become
// single ones. Replace goes on behind the text it put in, so a replacement that contains the
// pattern doesn't repeat forever. Color parts are limited to 0 and 1, and ColorString drops alpha
// while GetHex writes it. RemoveExtraSpaces drops spaces at the start but leaves one at the end.
TEST_F(Texts, FillPatterns) {
  Check({
      {Format("{0}: <b>{1:F2}</b> {2}", "Cooldown", 1.5f, std::string("sec")),
       "Cooldown: <b>1.50</b> sec"},
      {Format("{1}{0}{1}", 1234, "x"), "x1234x"},
      {Format("{{0}} {0} {1} {name} {", 0.1f), "{0} 0.1 {1} {name} {"},
      {Replace("{value} and {value}", "{value}", "{value}!"), "{value}! and {value}!"},
      {Replace("as it is", "", "x"), "as it is"},
      {ColorString("Gold", {1, 0.5f, -1, 0}), "<color=#ff8000>Gold</color>"},
      {GetHex({1, 0, 0.67f, 1}), "FF00ABFF"},
      {RemoveExtraSpaces("  a \t\n b\u00a0\u3000"), "a b "},
      {FirstCharToUpperCase("élan"), "Élan"},
      {FirstCharToUpperCase("1abc"), "1abc"},
      {FirstCharToLowerCase("Їжак Я"), "їжак Я"},
      {FirstCharToLowerCase(""), ""},
      {ToHoursString(27 * 3600 + 5 * 60 + 9), "27:05:09"},
      {ToHoursString(45 * 60), "0:45:00"},
  });
}

TEST(Letters, AreLatinOrCyrillic) {
  // The last letter is the Cyrillic one that looks like a Latin a.
  for (char32_t letter : {U'Ї', U'ґ', U'Я', U'а'}) EXPECT_TRUE(IsCyrillicLetter(letter));
  for (char32_t letter : {U'A', U'é', U'1', U' '}) EXPECT_FALSE(IsCyrillicLetter(letter));
  EXPECT_TRUE(IsLatinLetter(U'a') && IsLatinLetter(U'Z'));
  // The second letter is Cyrillic again, and '[' comes right after 'Z' in the character table, so
  // it tests the end of the range.
  EXPECT_FALSE(IsLatinLetter(U'é') || IsLatinLetter(U'А') || IsLatinLetter(U'['));
}

TEST(Numbers, Round) {
  EXPECT_EQ(ToInt(-2.9), -2);
  EXPECT_EQ(ToIntFloor(-2.1), -3);
  EXPECT_EQ(ToIntCeil(2.1), 3);
  // Numbers that an int can't hold stop at its nearest end, and NaN becomes 0. A plain cast would
  // be undefined for these.
  EXPECT_EQ(ToInt(std::numeric_limits<float>::infinity()), 2147483647);
  EXPECT_EQ(ToInt(-1e30), -2147483648);
  EXPECT_EQ(ToInt(std::nan("")), 0);
  EXPECT_EQ(RoundTo(5, 12.9f), 10);
  // RoundTo goes down to a multiple, also below zero, so -0.1 gives -5 and not 0.
  EXPECT_EQ(RoundTo(5, -0.1f), -5);
  // Halves go to the even digit: 4.5 tenths become 4, 3.5 become 4 and 2.5 become 2.
  EXPECT_EQ(RoundToOneDecimal(0.45f), 0.4f);
  EXPECT_EQ(RoundToOneDecimal(0.35f), 0.4f);
  EXPECT_EQ(RoundToOneDecimal(0.25f), 0.2f);
  EXPECT_TRUE(HasDecimals(-0.5f));
  EXPECT_FALSE(HasDecimals(-3));
}

TEST(Numbers, AreReadAndWrittenAsDigits) {
  // The text has to be one whole number that fits an int, with at most one sign and with spaces
  // only around it. Anything else gives 0, which can't be told from a real "0".
  const std::pair<const char*, int> texts[] = {{"12", 12}, {" -7 ", -7}, {"+5", 5},
                                               {"12a", 0}, {"+-3", 0},   {"3000000000", 0},
                                               {"", 0},    {" ", 0},     {"1 2", 0}};
  for (const auto& [text, expected] : texts) EXPECT_EQ(ToInt(text), expected) << text;
  // Holds exactly what the calls below need: ten digits starting at index 4.
  char buffer[14] = {};
  EXPECT_EQ(ToCharArray(0, buffer, 0), 1);
  EXPECT_EQ(ToCharArray(4294967295, buffer, 4), 10);
  EXPECT_EQ(std::string_view(buffer, 1), "0");
  EXPECT_EQ(std::string_view(buffer + 4, 10), "4294967295");
}

TEST(Dates, FindTheWeekday) {
  using engine::DateTime;
  using engine::DayOfWeek;
  DateTime friday(2024, 3, 8, 18, 30);
  // The search goes forward only, so Thursday is six days ahead and not yesterday. The same
  // weekday counts as found, and the time of day is dropped.
  EXPECT_EQ(FindNearestDayOfWeek(friday, DayOfWeek::Thursday), DateTime(2024, 3, 14));
  EXPECT_EQ(FindNearestDayOfWeek(friday, DayOfWeek::Friday), DateTime(2024, 3, 8));
  EXPECT_EQ(ToLongSeconds(DateTime(19'999'999)), 1);
}

TEST(Dates, BelongToPeriods) {
  using engine::DateTime;
  SpecificPeriod summer;
  ASSERT_TRUE(engine::FromJson(
      R"({"startDay": 1, "startMonth": "June", "endDay": 31, "endMonth": "August"})", summer));
  // The period has only days and months, so its year comes from here.
  summer.SetTodayDateTime({2024, 3, 8});
  EXPECT_TRUE(summer.Available({2024, 7, 15}));
  // The very start doesn't belong to the period yet, but one second later does.
  EXPECT_FALSE(summer.Available({2024, 6, 1}));
  EXPECT_TRUE(summer.Available(ToLongSeconds({2024, 6, 1, 0, 0, 1})));
  EXPECT_FALSE(summer.Available({2024, 9, 1}));

  RepeatingPeriod weekend;
  ASSERT_TRUE(engine::FromJson(R"({"startWeekDay": "Saturday"})", weekend));
  weekend.SetTodayDateTime({2024, 3, 8, 18, 30});
  EXPECT_EQ(weekend.StartTime(), DateTime(2024, 3, 9));
  // The end is the midnight after Sunday, so both days belong to the weekend.
  EXPECT_EQ(weekend.EndTime(), DateTime(2024, 3, 11));
}

TEST(Dates, CurrentTimeHasCoarseUnits) {
  // 8'388'607 is 2^23 - 1, the last step before the result would become 8. So the lower 23 bits
  // are cut off, not rounded.
  engine::DateTime::SetNow(engine::DateTime((7 << 23) + 8'388'607));
  EXPECT_EQ(CurrentTime(), 7);
  // Takes the fixed time back, so that it doesn't reach other tests.
  engine::DateTime::SetNow(std::nullopt);
}

TEST(Directions, FanOutClockwise) {
  auto fan = GetVectorsBetween(3, {-0.75f, 0.75f}, {0.75f, 0.75f});
  // The two ends are a quarter turn apart, and three vectors split it into four steps of 22.5
  // degrees. The ends themselves are not among them. The length stays that of the ends, 0.75 *
  // sqrt(2) = 1.0607.
  const engine::Vector2 expected[] = {{-0.4059f, 0.9799f}, {0, 1.0607f}, {0.4059f, 0.9799f}};
  ASSERT_EQ(fan.size(), 3u);
  for (std::size_t i = 0; i < 3; ++i) EXPECT_LT(Distance(fan[i], expected[i]), 1e-4f);
  // For opposite ends both ways round are equally long. Clockwise from the left leads over the
  // top.
  EXPECT_LT(Distance(GetVectorsBetween(1, {-1, 0}, {1, 0})[0], {0, 1}), 1e-6f);
  // A zero vector has no direction to turn to, so the vectors stay equal to the start.
  EXPECT_EQ(GetVectorsBetween(2, {2, 1}, {}), std::vector(2, engine::Vector2(2, 1)));
  EXPECT_TRUE(GetVectorsBetween(0, {0, 1}, {1, 0}).empty());
}

}  // namespace game
