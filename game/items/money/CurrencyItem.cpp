/*
 * Turns money into an item that can lie among other items until somebody consumes it. The asset
 * fixes the currency and creates instances; each instance adds an amount and a lock, which
 * CurrencyItemData carries out of one instance and back into another. Consuming is the way from
 * item to balance: it pays into the wallet of the consumer and ends the item.
 */
#include "game/items/money/CurrencyItem.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Rarity.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

ENGINE_CLASS(CurrencyItemBase);

CurrencyItemData::CurrencyItemData(const CurrencyItem& item)
    : ItemDataId(item), amount(item.Amount()), locked(item.Locked()) {}

const engine::ClassInfo& CurrencyItemData::Info() const {
  return engine::InfoOf<CurrencyItemData>();
}

void CurrencyItemData::Describe(engine::Description<CurrencyItemData>& d) {
  d.Base<ItemDataId>()
      .Field("amount", &CurrencyItemData::amount)
      .Field("locked", &CurrencyItemData::locked);
}

void CurrencyItemBase::Describe(engine::Description<CurrencyItemBase>& d) {
  d.Base<ExtendedItemAsset>().Field("currencyType", &CurrencyItemBase::currencyType);
}

std::string CurrencyItemBase::GetDescription() const {
  return Localize(std::string(engine::NameOf(currencyType)) + "Description");
}

std::shared_ptr<CurrencyItem> CurrencyItemBase::GetItemInstanceT() const {
  return std::make_shared<CurrencyItem>(*this);
}

CurrencyItem::CurrencyItem(const CurrencyItemBase& itemBase, int ownAmount)
    : ItemInstanceOf(itemBase) {
  SetAmount(ownAmount);
}

std::vector<ActionData<Player>> CurrencyItem::GetActionsData() {
  return {{"Consume", {this, &CurrencyItem::Consume}}};
}

void CurrencyItem::Consume(Player& consumer) {
  // Pays before Destroy, while the item still holds its amount. The item goes even when the
  // wallet's cap lets in only part of the money or none.
  PlayerItems::Of(consumer).Wallet().AddCurrency(CurrencyType(), Amount());
  Destroy();
}

void CurrencyItem::SetDataT(const CurrencyItemData& data) {
  SetAmount(data.amount);
  SetLocked(data.locked);
}

}  // namespace game
