#pragma once

#include <vector>

#include "game/characters/stats/StatModifier.h"
#include "game/foundation/Class.h"
#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

class Stats;

// What one stat gives to others, from the current values.
using StatBonuses = void (*)(const Stats& stats, Class ownerClass, std::vector<StatModifier>& list);

StatBonuses StrengthBonuses();
StatBonuses StaminaBonuses();
StatBonuses DexterityBonuses();
StatBonuses IntelligenceBonuses();
StatBonuses CritRatingBonuses();
StatBonuses BlockRatingBonuses();
StatBonuses ControlPowerBonuses();
StatBonuses ControlResistanceBonuses();
StatBonuses HasteBonuses();
StatBonuses MobilityBonuses();

// Keeps the bonuses of one rule applied: whenever one of its sources changes, the old ones go and
// new ones come. Applies nothing before the first change.
class StatDependency : public engine::Tracked {
 public:
  StatDependency(Stats& ownStats, Class ownerClass, StatBonuses rule,
                 const std::vector<IChangeCallbackReceiver*>& sources);

 private:
  void Recalculate();

  Stats& stats;
  Class ownerClass;
  StatBonuses bonuses;
  std::vector<StatModifier> cachedModifiers;
};

}  // namespace game
