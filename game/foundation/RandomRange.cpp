#include "game/foundation/RandomRange.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"

namespace game {

int RandomRange::Range(std::span<const IntRange> ranges) {
  static engine::SeededRandom random(engine::SharedRandom().Range(INT_MIN, INT_MAX));
  return Range(random, ranges);
}

int RandomRange::Range(engine::SeededRandom& random, std::span<const IntRange> ranges) {
  if (ranges.empty()) throw std::invalid_argument("At least one range must be included.");
  const IntRange* chosen = &ranges.back();
  if (ranges.size() > 1) {
    float total = 0;
    for (const IntRange& range : ranges) total += range.Weight;
    auto roll = static_cast<float>(random.NextDouble());
    float share = 0;
    for (const IntRange& range : ranges.first(ranges.size() - 1)) {
      share += range.Weight / total;
      if (share < roll) continue;
      chosen = &range;
      break;
    }
  }
  return random.Next(chosen->Min, chosen->Max);
}

void IntRange::Describe(engine::Description<IntRange>& d) {
  d.Field("Min", &IntRange::Min).Field("Max", &IntRange::Max).Field("Weight", &IntRange::Weight);
}

}  // namespace game
