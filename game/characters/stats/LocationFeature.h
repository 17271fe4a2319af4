#pragma once

#include <string>
#include <vector>

#include "engine/content/Enum.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

ENGINE_ENUM(LocationFeatureType, int, EnemyStats, NOT_USED_EnemyDamage, EnemyAttackSpeed,
            EnemyMovementSpeed, CurrencyDrop, DropQuality, ExpGain, DefectiveEnemySpawnChance,
            InvisibleEnemySpawnChance, ResourceQuality, Health, Damage);

// Strengthens or weakens one property of a location's monsters or treasures, in percent of its
// usual value: 100 changes nothing.
struct LocationFeature {
  LocationFeatureType type = LocationFeatureType::EnemyStats;
  float Per = 100;

  float Coef() const { return Per / 100; }
  float AddPer() const { return Per - 100; }
  float AddCoef() const { return AddPer() / 100; }
  // The text for players: the name of the feature and its percentage of the usual value.
  std::string ToString() const;

  static void Describe(engine::Description<LocationFeature>& d);
};

// Implemented by objects that depend on the features of their location.
class INeedLocationFeatures {
 public:
  virtual ~INeedLocationFeatures() = default;
  virtual void SetFeatures(const std::vector<LocationFeature>& features) = 0;
};

// Sums up the percentages of all features of this type. If there are none, the sum is 0, not 100.
LocationFeature FindFeature(const std::vector<LocationFeature>& features, LocationFeatureType type);

}  // namespace game
