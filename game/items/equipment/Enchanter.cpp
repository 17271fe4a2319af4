/*
 * Puts enchantment cards on equipment, and takes them off again for gold. Enchant makes all its
 * checks before it changes anything, so a refusal leaves item and card as they were and explains
 * itself in the message. Disenchant moves the card from the item to the player's bag once the
 * price is paid.
 */
#include "game/items/equipment/Enchanter.h"

#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/RarityTable.h"

namespace game {

bool Enchanter::CanBeEnchanted(const ItemInstance* item) {
  return item && item->GetComponent<CardContainer>();
}

bool Enchanter::Enchant(ItemInstance* item, CardItem* enchantment, std::string& message) {
  auto refuse = [&message](const char* why) {
    message = Localize(why);
    return false;
  };
  // Removes the text of an earlier attempt, so the message stays empty on success.
  message.clear();
  auto* equipment = dynamic_cast<EquipmentItem*>(item);
  // An item takes only one card. A second card would replace the first one, which would be lost.
  if (!equipment || equipment->CardContainer().IsEnchanted()) {
    return refuse("CannotEnchantThisItem");
  }
  if (!enchantment) return refuse("NoCard");
  if (equipment->Lvl() < enchantment->ItemAssetT().RequiredLvl()) return refuse("LvlIsTooLow");
  if (!enchantment->SupportsEquipmentType(equipment->EquipmentType())) {
    return refuse("WrongEquipmentType");
  }
  // The card may be a stack. The item gets a copy with the amount 1, and the stack loses one.
  auto card = std::static_pointer_cast<CardItem>(enchantment->Clone());
  card->SetAmount(1);
  equipment->CardContainer().SetEnchantment(card);
  enchantment->AddAmount(-1);
  return true;
}

Price Enchanter::GetDisenchantPrice(const EquipmentItem& item) {
  const int factor = *item.Rarity() < Rarity::Common
                         ? 1
                         : OfRarity({10, 40, 160, 640, 1, 2560, 1}, *item.Rarity());
  const float ofLevel = static_cast<float>(item.Lvl()) * 0.1f + 1;
  // With a factor of 40 and level 10, the price is 40 * (10 * 0.1 + 1) * 2.5 = 200 gold.
  return {CurrencyType::Gold, ToInt(static_cast<float>(factor) * ofLevel * 2.5f)};
}

bool Enchanter::Disenchant(Player& player, EquipmentItem* item) {
  if (!item || !item->CardContainer().IsEnchanted()) return false;
  PlayerItems& items = PlayerItems::Of(player);
  // Pays first, so a player with too little money keeps the enchantment on the item.
  if (!items.Wallet().TryPay(GetDisenchantPrice(*item))) return false;
  items.Inventory().ForceAddItem(item->CardContainer().RemoveEnchantment());
  return true;
}

}  // namespace game
