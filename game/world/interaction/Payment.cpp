/*
 * Checks a list of prices against the hero's inventory and removes the items if all are there.
 */
#include "game/world/interaction/Payment.h"

#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

bool CanPay(Player& player, const std::vector<ItemAssetInfo>& prices) {
  const ItemContainer& bag = PlayerItems::Of(player).Inventory();
  // Stops at the first item that is short, so the player gets one warning even if several are
  // missing.
  for (const auto& [asset, amount] : FlattenItemAssetsInfo(prices)) {
    if (bag.HasItem(*asset, amount)) continue;
    const std::string name = "<color=#" + GetHex(asset->Rarity()->Color()) + ">[" +
                             Localize(asset->Name()) + "]</color>";
    GlobalEvents::CallWarning(Replace(Localize("YouDontHaveEnough"), "{item}", name));
    return false;
  }
  return true;
}

bool TryPay(Player& player, const std::vector<ItemAssetInfo>& prices) {
  if (prices.empty()) return true;
  // CanPay comes first because it shows the warning; removal is tried only after it succeeds.
  return CanPay(player, prices) && PlayerItems::Of(player).Inventory().TryRemoveItems(prices);
}

}  // namespace game
