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

// What a place does to its monsters and treasures. 100 per cent change nothing.
struct LocationFeature {
  LocationFeatureType type = LocationFeatureType::EnemyStats;
  float Per = 100;

  float Coef() const { return Per / 100; }
  float AddPer() const { return Per - 100; }
  float AddCoef() const { return AddPer() / 100; }
  // For players: its name, and how much of the usual value there is.
  std::string ToString() const;

  static void Describe(engine::Description<LocationFeature>& d);
};

// What is set up by the features of the place that it stands in.
class INeedLocationFeatures {
 public:
  virtual ~INeedLocationFeatures() = default;
  virtual void SetFeatures(const std::vector<LocationFeature>& features) = 0;
};

// All features of one type as one: their percentages added up, 0 when there is none.
LocationFeature FindFeature(const std::vector<LocationFeature>& features, LocationFeatureType type);

}  // namespace game
