// Periods of the week or year in which special events take place.
#pragma once

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/device/DateTime.h"

namespace game {

ENGINE_ENUM(Month, int, January, February, March, April, May, June, July, August, September,
            October, November, December);

// A period whose dates depend on today's date. Its owner must first set that date, from the
// device's clock or from network time.
class TimePeriod : public engine::Asset {
 public:
  void SetTodayDateTime(engine::DateTime today) { TodayDateTime = today; }
  virtual engine::DateTime StartTime() const = 0;
  virtual engine::DateTime EndTime() const = 0;

  // The first and the last moment don't belong to the period.
  bool Available(engine::DateTime now) const { return StartTime() < now && now < EndTime(); }
  // `now` is in whole seconds since the beginning of the year 1, like network time.
  bool Available(std::int64_t now) const;

 protected:
  engine::DateTime TodayDateTime;
};

// A period of some days that begins on the same weekday each week.
class RepeatingPeriod : public TimePeriod {
 public:
  engine::DateTime StartTime() const override;
  engine::DateTime EndTime() const override { return StartTime().AddDays(durationDays); }

  static void Describe(engine::Description<RepeatingPeriod>& d);

 private:
  engine::DayOfWeek startWeekDay = engine::DayOfWeek::Sunday;
  int durationDays = 2;
};

// A period between two dates of the year. If the JSON sets a day that the month doesn't have, such
// as February 30, the last day of the month counts.
class SpecificPeriod : public TimePeriod {
 public:
  engine::DateTime StartTime() const override { return DateOf(startMonth, startDay); }
  engine::DateTime EndTime() const override { return DateOf(endMonth, endDay); }

  static void Describe(engine::Description<SpecificPeriod>& d);

 private:
  engine::DateTime DateOf(Month month, int day) const {
    return {TodayDateTime.Year(), static_cast<int>(month) + 1, day};
  }

  int startDay = 1;
  Month startMonth = Month::January;
  int endDay = 1;
  Month endMonth = Month::January;
};

}  // namespace game
