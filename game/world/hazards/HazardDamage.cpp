#include "game/world/hazards/HazardDamage.h"

#include "game/characters/stats/Stats.h"
#include "game/world/locations/Location.h"

namespace game {

float HazardDamage(float damage, const Location& location) {
  constexpr int plainLevel = 10;
  // Each level above plainLevel adds this share of the base damage. LevelStat increases the damage
  // further.
  constexpr float growth = 0.0125f;
  const int level = location.Asset().Lvls().GetAverage();
  const float here =
      damage * (1 + static_cast<float>(level - plainLevel) * growth) * LevelStat(level);
  const LocationFeature enemies = FindFeature(location.Features(), LocationFeatureType::EnemyStats);
  return enemies.Per > 0 ? here * enemies.Coef() : here;
}

}  // namespace game
