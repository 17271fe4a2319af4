/*
 * Reads location features from content files, formats them for players and adds up those of one
 * type.
 */
#include "game/characters/stats/LocationFeature.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"

namespace game {

void LocationFeature::Describe(engine::Description<LocationFeature>& d) {
  d.Field("type", &LocationFeature::type).Field("Per", &LocationFeature::Per);
}

std::string LocationFeature::ToString() const {
  return Format("{0}: <color=white>{1}%</color> {2}", Localize(type), Per,
                Localize("OfBaseValue", LetterCase::Lower));
}

LocationFeature FindFeature(const std::vector<LocationFeature>& features,
                            LocationFeatureType type) {
  // Start at 0 instead of the default of 100, so that a single feature of 120 gives 120, and 120
  // with 50 gives 170.
  LocationFeature sum{type, 0};
  for (const LocationFeature& feature : features) {
    if (feature.type == type) sum.Per += feature.Per;
  }
  return sum;
}

}  // namespace game
