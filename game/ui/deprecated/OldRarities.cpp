/*
 * Maps the old rarity numbers to the present enum, and builds coloured names and range texts from
 * them.
 */
#include "game/ui/deprecated/OldRarities.h"

#include "game/core/Localization.h"
#include "game/foundation/Texts.h"

namespace game {

Rarity GetRarityByIndex(int oldRarity) {
  if (oldRarity < 1 || oldRarity > 6) return Rarity::Common;
  // Numbers below Royal stay the same and the others skip over it. If Royal were 5, then 4 would
  // stay 4 and 5 would become 6.
  return static_cast<Rarity>(oldRarity < static_cast<int>(Rarity::Royal) ? oldRarity
                                                                         : oldRarity + 1);
}

std::string GetOldRarityName(int oldRarity) {
  return ColorString(Localization::GetLocalizedRarityName(oldRarity, true),
                     GetColor(GetRarityByIndex(oldRarity)));
}

std::string DescribeOldRarities(int from, int to) {
  const std::string first = GetOldRarityName(from), last = GetOldRarityName(to);
  const std::string heading = Localize("SelectedRarities") + ": ";
  if (first == last) return heading + last;
  return heading + FirstCharToLowerCase(Localize("From")) + " " + first + " " +
         FirstCharToLowerCase(Localize("To")) + " " + last;
}

}  // namespace game
