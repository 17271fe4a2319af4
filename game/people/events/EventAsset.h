// Seasons: for some days of the year there is something to collect, and a reward for it.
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

// The keys of texts.
ENGINE_ENUM(Month, int, January, February, March, April, May, June, July, August, September,
            October, November, December);

struct EventDay {
  int day = 1;
  Month month = Month::January;
  int year = 1;

  // At 0:00.
  engine::DateTime Date() const;

  static void Describe(engine::Description<EventDay>& d);
};

// What one gets for so much progress.
struct EventRewardAsset {
  std::string id;  // saved
  int requiredProgress = 0;
  std::vector<ItemAssetInfo> itemAssetsInfo;

  // Without what the class can't use.
  std::vector<ItemAssetInfo> GetItemBasesInfo(Class characterClass) const;

  static void Describe(engine::Description<EventRewardAsset>& d);
};

// Defines a season. Each is one file in content/people/events, and joins by itself.
class EventAsset : public engine::Asset {
 public:
  // Saved games know it by this.
  std::string id;
  // The key of a text; with "Description" behind it, that of another.
  std::string name;
  engine::Color color;
  engine::Ref<engine::Sprite> background;
  EventDay start;
  EventDay end;
  // Of whoever may travel to where it takes place.
  int minLvl = 1;
  // Each that is picked up counts.
  engine::Ref<ItemAsset> progressItemAsset;
  // None: everywhere.
  engine::Ref<LocationAsset> startLocationAsset;
  // Others where it takes place as well, the easiest first, for whoever has outgrown that one.
  std::vector<engine::Ref<LocationAsset>> furtherLocationAssets;
  // From the least progress to the most.
  std::vector<EventRewardAsset> rewards;

  // In seconds of the network's time. It ends one second before its last day does.
  bool IsActiveAt(std::int64_t networkTime) const;

  static void Describe(engine::Description<EventAsset>& d);
};

}  // namespace game
