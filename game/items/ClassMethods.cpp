/*
 * Decides whether a class may use an item, and thins out lists by that rule. The list versions and
 * ClassPrediction all rely on the check of a single asset.
 */
#include "game/items/ClassMethods.h"

#include "game/characters/actors/Player.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemTraits.h"

namespace game {

bool ClassMethods::Filter(Class characterClass, const ItemAsset& asset) {
  // An asset without the limitation interface suits every class, even Class::None.
  auto* limited = dynamic_cast<const IHasClassLimitations*>(&asset);
  return !limited || limited->CanUse(characterClass);
}

std::vector<engine::Ref<ItemAsset>> ClassMethods::Filter(
    Class characterClass, std::vector<engine::Ref<ItemAsset>> assets) {
  // The list was taken by value, so the caller's own list keeps its items unless it was moved in.
  std::erase_if(assets, [=](const auto& asset) { return !Filter(characterClass, *asset); });
  return assets;
}

std::vector<ItemAssetInfo> ClassMethods::Filter(Class characterClass,
                                                std::vector<ItemAssetInfo> infos) {
  std::erase_if(infos, [=](const auto& info) { return !Filter(characterClass, *info.Asset()); });
  return infos;
}

bool ClassMethods::ClassPrediction(const ItemAsset& asset) {
  const Player* player = Player::Current();
  // Without a current player the check runs with Class::None, which leaves the answer for limited
  // items to their CanUse.
  return Filter(player ? player->Class() : Class::None, asset);
}

}  // namespace game
