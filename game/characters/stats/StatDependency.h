#pragma once

#include <vector>

#include "game/characters/stats/StatModifier.h"
#include "game/foundation/Class.h"
#include "game/foundation/IChangeCallbackReceiver.h"

namespace game {

class Stats;

// A function that calculates the bonuses that one stat gives to other stats, and adds them to the
// list. For example, strength raises armor penetration.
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

// Updates the bonuses that some stats give to others. Whenever one of the `sources` changes, calls
// `rule` to compute new bonuses, which replace the old ones. Before the first change there are no
// bonuses.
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
