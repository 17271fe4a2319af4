/*
 * Works out what a whole stack yields when melted from the Melt entry for one piece.
 */
#include "game/items/kinds/ItemValues.h"

#include "game/foundation/Numbers.h"

namespace game {

ItemAssetInfo MeltResourceOf(const ItemValues& values, int pieces) {
  const ItemAssetInfo* one = TryGetValue(values, ItemValue::Melt);
  if (!one) return {};
  // Multiplies as double, so that a big stack can't overflow int before ToInt converts the result.
  return {one->itemBase, ToInt(static_cast<double>(one->Amount()) * pieces)};
}

}  // namespace game
