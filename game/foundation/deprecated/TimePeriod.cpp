/*
 * Tells whether an event that returns weekly or yearly is on. Start and end are reckoned anew on
 * each call from the date that the owner has set, and nothing is cached.
 */
#include "game/foundation/deprecated/TimePeriod.h"

#include "engine/content/Describe.h"
#include "game/foundation/Dates.h"

namespace game {

ENGINE_CLASS(RepeatingPeriod);
ENGINE_CLASS(SpecificPeriod);

bool TimePeriod::Available(std::int64_t now) const {
  return ToLongSeconds(StartTime()) < now && now < ToLongSeconds(EndTime());
}

engine::DateTime RepeatingPeriod::StartTime() const {
  // EndTime counts its days from this result, so both ends move together when today's date
  // changes.
  return FindNearestDayOfWeek(TodayDateTime, startWeekDay);
}

void RepeatingPeriod::Describe(engine::Description<RepeatingPeriod>& d) {
  d.Field("startWeekDay", &RepeatingPeriod::startWeekDay)
      .Field("durationDays", &RepeatingPeriod::durationDays);
}

void SpecificPeriod::Describe(engine::Description<SpecificPeriod>& d) {
  d.Field("startDay", &SpecificPeriod::startDay)
      .Field("startMonth", &SpecificPeriod::startMonth)
      .Field("endDay", &SpecificPeriod::endDay)
      .Field("endMonth", &SpecificPeriod::endMonth);
}

}  // namespace game
