#pragma once

#include <vector>

#include "engine/object/Ref.h"
#include "game/foundation/Class.h"

namespace game {

class ItemAsset;
struct ItemAssetInfo;

// Tells which items a class of characters can use. Only equipment can be limited to some classes.
class ClassMethods {
 public:
  static bool Filter(Class characterClass, const ItemAsset& asset);
  // Returns only the items that the class can use. Their order stays the same.
  static std::vector<engine::Ref<ItemAsset>> Filter(Class characterClass,
                                                    std::vector<engine::Ref<ItemAsset>> assets);
  static std::vector<ItemAssetInfo> Filter(Class characterClass, std::vector<ItemAssetInfo> infos);
  // Whether the class of the current hero can use the item.
  static bool ClassPrediction(const ItemAsset& asset);
};

}  // namespace game
