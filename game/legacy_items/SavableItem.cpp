/*
 * Holds what old items have in common: the fields in their records, the lookups of rarity and
 * sprite, and the handling of stacks. On loading, the described fields are filled first, and then
 * OnAfterDeserialize lets the subclass convert an older layout. On saving, GetObjectData pairs the
 * type name with the written fields. The two free functions at the end help subclasses to compute
 * prices and create their replacements.
 */
#include "game/legacy_items/SavableItem.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/CommonFiles.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"

namespace game {

// "version" is written from LastVersion but read through SetVersion. A new record therefore
// carries the current layout number, while Version() still tells which layout this item was read
// from.
void SavableItem::Describe(engine::Description<SavableItem>& d) {
  d.Field("name", &SavableItem::name)
      .Field("rarity", &SavableItem::rarity)
      .Field("Unique", &SavableItem::Unique)
      .Property("version", &SavableItem::LastVersion, &SavableItem::SetVersion)
      .Property("locked", &SavableItem::Locked, &SavableItem::SetLocked);
}

const engine::Ref<FixedRarity>& SavableItem::Rarity() const {
  return ItemFiles::Instance()->LegacyRarityIndexToRarity(rarity);
}

const engine::Ref<FixedSubrarity>& SavableItem::Subrarity() const {
  return ItemFiles::Instance()->LegacySubrarityIndexToSubrarity(Unique ? 1 : 0);
}

engine::Ref<engine::Sprite> SavableItem::Icon() const { return CommonFiles::GetSprite(name); }

std::string SavableItem::Type() const { return engine::PlainName(typeid(*this)); }

void SavableItem::OnAfterDeserialize() {
  // For example, a ChanceStone read with version 3 is converted, because its LastVersion is 5. An
  // item without a name is left as it is.
  if (!name.empty() && version < LastVersion()) UpdateObsolete();
}

ObjectData SavableItem::GetObjectData() const {
  engine::Writer writer;
  // The cast yields the address of the complete object, which the class info of the dynamic type
  // needs. With several base classes, "this" may point elsewhere.
  engine::ClassOf(*this)->info().Write(dynamic_cast<const void*>(this), writer);
  return {Type(), writer.Result()};
}

void SavableStack::Describe(engine::Description<SavableStack>& d) {
  d.Base<SavableItem>().Field("amount", &SavableStack::amount);
}

void SavableStack::SetAmount(int value) {
  // Keep the item alive until the end of the method, even if Destroy removes it from its slot.
  auto self = weak_from_this().lock();
  amount = value;
  // Zero or less destroys the item, but listeners are still told of the change afterwards.
  if (amount <= 0) Destroy();
  CallChanged();
}

bool SavableStack::CanStackWith(const Item& other) const {
  // Null if the other item is no SavableStack, so the two don't stack. Differences in Unique or in
  // the lock don't prevent stacking.
  auto* stack = dynamic_cast<const SavableStack*>(&other);
  return stack && Type() == stack->Type() && name == stack->name && Rarity() == stack->Rarity();
}

std::shared_ptr<ItemInstance> MakeNewItem(const ItemAsset* asset, int amount) {
  if (!asset) return nullptr;
  auto item = asset->GetItemInstance();
  item->SetAmount(amount);
  return item;
}

// For rarity 3 and ofFirst 10, this is 4 * 4 * 10 = 160. Rarity 1 gives ofFirst itself.
double FourfoldByRarity(int rarity, double ofFirst) { return std::pow(4.0, rarity - 1) * ofFirst; }

}  // namespace game
