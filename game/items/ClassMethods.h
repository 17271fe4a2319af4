#pragma once

#include <vector>

#include "engine/object/Ref.h"
#include "game/foundation/Class.h"

namespace game {

class ItemAsset;
struct ItemAssetInfo;

// What each class of characters can use: everybody everything, but for some equipment.
class ClassMethods {
 public:
  static bool Filter(Class characterClass, const ItemAsset& asset);
  // Those that it can use, in their order.
  static std::vector<engine::Ref<ItemAsset>> Filter(Class characterClass,
                                                    std::vector<engine::Ref<ItemAsset>> assets);
  static std::vector<ItemAssetInfo> Filter(Class characterClass, std::vector<ItemAssetInfo> infos);
  // Whether the one who plays can use it.
  static bool ClassPrediction(const ItemAsset& asset);
};

}  // namespace game
