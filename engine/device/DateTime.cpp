#include "engine/device/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <ctime>

namespace engine {
namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr sys_days firstDay{std::chrono::year{1} / 1 / 1};

std::optional<DateTime> stoppedAt;

year_month_day CalendarDay(DateTime time) {
  return firstDay + days(time.Ticks() / DateTime::ticksPerDay);
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  year_month_day date{std::chrono::year{year}, std::chrono::month(static_cast<unsigned>(month)),
                      std::chrono::day(static_cast<unsigned>(day))};
  if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
  std::int64_t wholeDays = (sys_days(date) - firstDay).count();
  ticks = wholeDays * ticksPerDay + ((hour * 60 + minute) * 60 + second) * ticksPerSecond;
}

DateTime DateTime::Now() {
  if (stoppedAt) return *stoppedAt;
  auto now = std::chrono::system_clock::now();
  std::time_t seconds = std::chrono::system_clock::to_time_t(now);
  std::tm local{};
  localtime_r(&seconds, &local);
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, ticksPerSecond>>;
  auto since1970 = std::chrono::duration_cast<Ticks>(now.time_since_epoch());
  return DateTime(DateTime(1970, 1, 1).ticks + since1970.count()).AddSeconds(local.tm_gmtoff);
}

void DateTime::SetNow(std::optional<DateTime> moment) { stoppedAt = moment; }

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  constexpr std::string_view form = "0000-00-00T00:00:00";
  if (text.size() < form.size()) return std::nullopt;
  for (std::size_t i = 0; i < form.size(); ++i) {
    bool isDigit = text[i] >= '0' && text[i] <= '9';
    if (form[i] == '0' ? !isDigit : text[i] != form[i]) return std::nullopt;
  }
  auto number = [text](std::size_t at, std::size_t length) {
    int value = 0;
    std::from_chars(text.data() + at, text.data() + at + length, value);
    return value;
  };
  int year = number(0, 4), month = number(5, 2), day = number(8, 2);
  int hour = number(11, 2), minute = number(14, 2), second = number(17, 2);
  if (year < 1 || month < 1 || month > 12 || day < 1 || hour > 23 || minute > 59 || second > 59) {
    return std::nullopt;
  }
  DateTime read(year, month, day, hour, minute, second);
  if (read.Day() != day) return std::nullopt;
  return read;
}

int DateTime::Year() const { return static_cast<int>(CalendarDay(*this).year()); }
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).day()));
}
engine::DayOfWeek DateTime::DayOfWeek() const {
  // The first day of the year 1 was a Monday.
  return static_cast<engine::DayOfWeek>((ticks / ticksPerDay + 1) % 7);
}

std::int64_t SecondsSlept() {
  const auto secondsOf = [](clockid_t clock) {
    std::timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
  };
  // The first clock also counts the time in standby, the second doesn't.
  return std::llround(secondsOf(CLOCK_BOOTTIME) - secondsOf(CLOCK_MONOTONIC));
}

}  // namespace engine
