/*
 * Implements what all items with an asset have in common: texts, rarity, icon and unit price come
 * from the asset, while the amount belongs to the instance. Each change of the amount goes through
 * SetAmount, which also destroys used-up items and reports the change.
 */
#include "game/items/ItemInstance.h"

#include "engine/graphics/Sprite.h"
#include "game/foundation/Numbers.h"
#include "game/items/ItemAsset.h"

namespace game {

void ItemInstance::SetAmount(int value) {
  // Keep the item alive during this call: its slot may hold the last reference, and releases it in
  // Destroy().
  auto self = weak_from_this().lock();
  if (value <= 0) {
    // Set before Destroy, so that code which runs during the call already sees an empty stack.
    amount = 0;
    Destroy();
  } else {
    amount = ItemAsset().Stackable() ? value : 1;
  }
  CallChanged();
}

// Assets are compared by address, so equal names aren't enough. Amount and lock play no part.
bool ItemInstance::CanStackWith(const Item& other) const {
  auto* instance = dynamic_cast<const ItemInstance*>(&other);
  return instance && ItemAsset().Stackable() && Bound() == other.Bound() &&
         &ItemAsset() == &instance->ItemAsset();
}

const std::string& ItemInstance::Name() const { return ItemAsset().Name(); }
std::string ItemInstance::GetDescription() const { return ItemAsset().GetDescription(); }
std::string ItemInstance::GetLocalizedItemType() const {
  return ItemAsset().GetLocalizedItemType();
}
const engine::Ref<FixedRarity>& ItemInstance::Rarity() const { return ItemAsset().Rarity(); }
const engine::Ref<FixedSubrarity>& ItemInstance::Subrarity() const {
  return ItemAsset().Subrarity();
}
engine::Ref<engine::Sprite> ItemInstance::Icon() const { return ItemAsset().Icon(); }

// Multiplied as double: 50,000 pieces at 50,000 each make 2,500,000,000, more than an int holds.
int ItemInstance::GetPrice(CurrencyType currency) const {
  return ToInt(static_cast<double>(ItemAsset().GetPrice(currency)) * amount);
}

}  // namespace game
