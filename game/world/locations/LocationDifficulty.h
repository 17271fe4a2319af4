#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/items/ItemAssetInfo.h"
#include "game/loot/Drop.h"

namespace game {

ENGINE_ENUM(AccessType, int, None, EntranceFee);

// One of the ways in which a location can be entered. Its features reach everything in there; list
// those that chests and resources read (EnemyStats, CurrencyDrop, DropQuality, ResourceQuality)
// always, with 100 where nothing changes.
class LocationDifficulty : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  const std::string& Name() const { return name; }
  // What it costs to go there in this way; an empty one for nothing.
  ItemAssetInfo EntranceFee() const;
  const std::vector<LocationFeature>& Features() const { return features; }
  // Left by everything in there besides its own.
  const std::vector<Drop>& Drops() const { return newDrops; }

  static void Describe(engine::Description<LocationDifficulty>& d);

 private:
  std::string id;    // saved
  std::string name;  // the key of a text, before "(Difficulty)"
  AccessType accessType = AccessType::None;
  ItemAssetInfo entranceFee;
  std::vector<LocationFeature> features;
  std::vector<Drop> newDrops;
};

// A set of difficulties, such as those in which a deed counts.
class LocationDifficulties : public engine::Asset {
 public:
  const std::vector<engine::Ref<LocationDifficulty>>& Difficulties() const { return difficulties; }
  // That very one; another with the same id doesn't count.
  bool Contains(const LocationDifficulty& difficulty) const;

  static void Describe(engine::Description<LocationDifficulties>& d);

 private:
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
};

}  // namespace game
