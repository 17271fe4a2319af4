#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/LocationFeature.h"

namespace game {

// One of the ways in which a location can be entered. Its features reach everything in there; list
// those that chests and resources read (EnemyStats, CurrencyDrop, DropQuality, ResourceQuality)
// always, with 100 where nothing changes.
class LocationDifficulty : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  const std::string& Name() const { return name; }
  const std::vector<LocationFeature>& Features() const { return features; }

  static void Describe(engine::Description<LocationDifficulty>& d);

 private:
  std::string id;    // saved
  std::string name;  // the key of a text, before "(Difficulty)"
  std::vector<LocationFeature> features;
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
