// Times of the year or the week when something special goes on.
#pragma once

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/device/DateTime.h"

namespace game {

ENGINE_ENUM(Month, int, January, February, March, April, May, June, July, August, September,
            October, November, December);

// Its dates count from a day that its owner sets first: by the device's clock, or the network's.
class TimePeriod : public engine::Asset {
 public:
  void SetTodayDateTime(engine::DateTime today) { TodayDateTime = today; }
  virtual engine::DateTime StartTime() const = 0;
  virtual engine::DateTime EndTime() const = 0;

  // Neither the first nor the last moment belongs to it.
  bool Available(engine::DateTime now) const { return StartTime() < now && now < EndTime(); }
  // In whole seconds, as the network's time is counted.
  bool Available(std::int64_t now) const;

 protected:
  engine::DateTime TodayDateTime;
};

// Some days from one weekday on, every week.
class RepeatingPeriod : public TimePeriod {
 public:
  engine::DateTime StartTime() const override;
  engine::DateTime EndTime() const override { return StartTime().AddDays(durationDays); }

  static void Describe(engine::Description<RepeatingPeriod>& d);

 private:
  engine::DayOfWeek startWeekDay = engine::DayOfWeek::Sunday;
  int durationDays = 2;
};

// From one date of the year to another. A day that its month doesn't have counts as the last one.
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
