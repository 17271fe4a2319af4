// Seasonal events: for some days of the year the player can collect an item and gets rewards for
// it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/device/DateTime.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/foundation/Class.h"
#include "game/items/ItemAssetInfo.h"

namespace engine {
class Sprite;
}

namespace game {

class LocationAsset;

// The names of the values are localization keys.
ENGINE_ENUM(Month, int, January, February, March, April, May, June, July, August, September,
            October, November, December);

struct EventDay {
  int day = 1;
  Month month = Month::January;
  int year = 1;

  // The beginning of the day, at 0:00.
  engine::DateTime Date() const;

  static void Describe(engine::Description<EventDay>& d);
};

// A reward that the player can claim after reaching some progress in the event.
struct EventRewardAsset {
  std::string id;  // written to save files
  int requiredProgress = 0;
  std::vector<ItemAssetInfo> itemAssetsInfo;

  // Leaves out the items that the character class can't use.
  std::vector<ItemAssetInfo> GetItemBasesInfo(Class characterClass) const;

  static void Describe(engine::Description<EventRewardAsset>& d);
};

// Defines a seasonal event. Every file in content/people/events is loaded, so a new event only
// needs a file there.
class EventAsset : public engine::Asset {
 public:
  // Save files refer to the event by this id, so it must never change.
  std::string id;
  // The localization key of the event's name. The key of its description is this name followed by
  // "Description".
  std::string name;
  engine::Color color;
  engine::Ref<engine::Sprite> background;
  EventDay start;
  EventDay end;
  // The level that the hero needs to travel to the event with the button in the event's window.
  int minLvl = 1;
  // Each piece of this item that the player picks up adds one to the progress.
  engine::Ref<ItemAsset> progressItemAsset;
  // The location to which the event's window offers to travel. Null if the event takes place
  // everywhere.
  engine::Ref<LocationAsset> startLocationAsset;
  // Further locations of the event, for heroes of higher levels. The easiest comes first.
  std::vector<engine::Ref<LocationAsset>> furtherLocationAssets;
  // Sorted by requiredProgress, the lowest first.
  std::vector<EventRewardAsset> rewards;

  // networkTime is in seconds since the beginning of the year 1. The event ends one second before
  // the end of its last day.
  bool IsActiveAt(std::int64_t networkTime) const;

  static void Describe(engine::Description<EventAsset>& d);
};

}  // namespace game
