#pragma once

#include "engine/content/Enum.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

ENGINE_ENUM(ItemValue, int, Sell, Melt);

// What the player gets for one piece of an item by selling it, and by melting it.
using ItemValues = SerializablePairs<ItemValue, ItemAssetInfo>;

// Returns what the player gets for melting this many pieces. Empty when that is nothing.
ItemAssetInfo MeltResourceOf(const ItemValues& values, int pieces);

}  // namespace game
