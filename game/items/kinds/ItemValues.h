#pragma once

#include "engine/content/Enum.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

ENGINE_ENUM(ItemValue, int, Sell, Melt);

// What one piece of an item is worth in other items.
using ItemValues = SerializablePairs<ItemValue, ItemAssetInfo>;

// What melting so many pieces gives; empty when it gives nothing.
ItemAssetInfo MeltResourceOf(const ItemValues& values, int pieces);

}  // namespace game
