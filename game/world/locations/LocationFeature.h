#pragma once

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

  static void Describe(engine::Description<LocationFeature>& d);
};

}  // namespace game
