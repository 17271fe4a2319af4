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

// A difficulty in which the hero can enter a location. Its features apply to everything in the
// location.
//
// Each difficulty has to list the features EnemyStats, CurrencyDrop, DropQuality and
// ResourceQuality. Give them the value 100 (percent) to change nothing. Chests and resources read a
// missing feature as 0.
class LocationDifficulty : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  const std::string& Name() const { return name; }
  // What it costs to enter a location in this difficulty. Empty if it is free.
  ItemAssetInfo EntranceFee() const;
  const std::vector<LocationFeature>& Features() const { return features; }
  // Items that all monsters and chests in the location can drop in addition to their own.
  const std::vector<Drop>& Drops() const { return newDrops; }

  static void Describe(engine::Description<LocationDifficulty>& d);

 private:
  std::string id;    // identifies the difficulty in save files
  std::string name;  // localization key, without its ending "(Difficulty)"
  AccessType accessType = AccessType::None;
  ItemAssetInfo entranceFee;
  std::vector<LocationFeature> features;
  std::vector<Drop> newDrops;
};

// A set of difficulties, for example those in which a kill counts for a quest.
class LocationDifficulties : public engine::Asset {
 public:
  const std::vector<engine::Ref<LocationDifficulty>>& Difficulties() const { return difficulties; }
  // Compares the assets themselves: another difficulty with the same id doesn't count.
  bool Contains(const LocationDifficulty& difficulty) const;

  static void Describe(engine::Description<LocationDifficulties>& d);

 private:
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
};

}  // namespace game
