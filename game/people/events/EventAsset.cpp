/*
 * Describes a timed event: when it runs and what it gives for progress. The content names a first
 * and a last day, which EventDay turns into dates and IsActiveAt compares with the network time.
 * Rewards are narrowed to the character's class when they are asked for, so the stored list stays
 * complete.
 */
#include "game/people/events/EventAsset.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

ENGINE_CLASS(EventAsset);

// The month's enum value counts from 0 while the date counts from 1: value 0 becomes month 1, and
// 11 becomes 12.
engine::DateTime EventDay::Date() const { return {year, static_cast<int>(month) + 1, day}; }

void EventDay::Describe(engine::Description<EventDay>& d) {
  d.Field("day", &EventDay::day).Field("month", &EventDay::month).Field("year", &EventDay::year);
}

std::vector<ItemAssetInfo> EventRewardAsset::GetItemBasesInfo(Class characterClass) const {
  return ClassMethods::Filter(characterClass, itemAssetsInfo);
}

void EventRewardAsset::Describe(engine::Description<EventRewardAsset>& d) {
  d.Needed("id", &EventRewardAsset::id)
      .Field("requiredProgress", &EventRewardAsset::requiredProgress)
      .Needed("itemAssetsInfo", &EventRewardAsset::itemAssetsInfo);
}

// Checks the dates only; minLvl has no part in the result. networkTime is in seconds, counted from
// the default DateTime.
bool EventAsset::IsActiveAt(std::int64_t networkTime) const {
  constexpr std::int64_t lastSecond = 24 * 60 * 60 - 1;
  engine::DateTime now = engine::DateTime().AddSeconds(networkTime);
  // The end date alone would stop the event as its last day begins, so the limit is moved on by
  // 86399 seconds. With an end of 5 May, noon on 5 May still counts, and an event may start and
  // end on the same day.
  return start.Date() <= now && now < end.Date().AddSeconds(lastSecond);
}

void EventAsset::Describe(engine::Description<EventAsset>& d) {
  d.Needed("id", &EventAsset::id)
      .Needed("name", &EventAsset::name)
      .NamesText({"", "Description"})
      .Field("color", &EventAsset::color)
      .Field("background", &EventAsset::background)
      .Field("start", &EventAsset::start)
      .Field("end", &EventAsset::end)
      .Field("minLvl", &EventAsset::minLvl)
      .Needed("progressItemAsset", &EventAsset::progressItemAsset)
      .Field("startLocationAsset", &EventAsset::startLocationAsset)
      .Field("furtherLocationAssets", &EventAsset::furtherLocationAssets)
      .Needed("rewards", &EventAsset::rewards);
}

}  // namespace game
