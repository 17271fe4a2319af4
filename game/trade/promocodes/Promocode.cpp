/*
 * Turns the entries of a promo code into items for the player. RemotePromocode looks up each entry
 * by its id, drops those that give nothing, and hands the rest to GiveItems, which fills the bag
 * and reports what was received.
 */
#include "game/trade/promocodes/Promocode.h"

#include "engine/content/Describe.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

namespace {

ApplyCallback::Items Make(const std::vector<ItemAssetInfo>& infos) {
  ApplyCallback::Items items;
  for (const ItemAssetInfo& each : infos) items.push_back(each.GetItemInstance());
  return items;
}

}  // namespace

ApplyCallback GiveItems(Player& user, const std::vector<ItemAssetInfo>& infos) {
  // Make runs once for the bag and once for the answer, so that the window gets its own list.
  PlayerItems::Of(user).Inventory().ForceAddItems(Make(infos));
  return {ApplyResult::Success, "", Make(infos)};
}

void RemotePromocode::ItemData::Describe(engine::Description<ItemData>& d) {
  d.Field("id", &ItemData::id).Field("amount", &ItemData::amount).Field("lvl", &ItemData::lvl);
}

ItemAssetInfo RemotePromocode::ItemData::GetAssetInfo() const {
  ItemAsset* asset = ItemFiles::Instance()->TryGetItemBase(id);
  // An item that isn't stackable is given once, whatever amount the list of promo codes says.
  const int units = asset && !asset->Stackable() ? 1 : amount;
  // An unknown id or an amount of 0 or less gives an empty info, which GetItems removes.
  return asset && units > 0 ? ItemAssetInfo(asset, units, lvl) : ItemAssetInfo();
}

void RemotePromocode::Describe(engine::Description<RemotePromocode>& d) {
  d.Field("hash", &RemotePromocode::hash).Field("itemsData", &RemotePromocode::itemsData);
}

std::vector<ItemAssetInfo> RemotePromocode::GetItems() const {
  std::vector<ItemAssetInfo> infos;
  for (const ItemData& each : itemsData) infos.push_back(each.GetAssetInfo());
  std::erase_if(infos, [](const ItemAssetInfo& each) { return each.IsDefault(); });
  return infos;
}

ApplyCallback RemotePromocode::TryUse(Player& user) const {
  const auto infos = GetItems();
  // Only a code that lists items and loses all of them is wrong. One that lists none succeeds and
  // gives nothing.
  if (infos.empty() && !itemsData.empty()) return {ApplyResult::Wrong, "", {}};
  return GiveItems(user, infos);
}

}  // namespace game
