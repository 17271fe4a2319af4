/*
 * Assets that stand for old items and hand out what ItemDatabase holds under a name. ItemReference
 * uses its own asset name as the key, while ItemReferenceStackable stores the key in a field and
 * also sets the amount. DropPack only holds data: a list of references with their chances.
 */
#include "game/legacy_items/deprecated/ItemReferences.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ItemReference);
ENGINE_CLASS(ItemReferenceStackable);
ENGINE_CLASS(DropPack);

void ItemReference::Describe(engine::Description<ItemReference>& d) { d.Base<ItemConstructor>(); }

std::shared_ptr<Item> ItemReference::GetItemCopy() const {
  // Renaming the asset would therefore make it refer to another item, or to none.
  return ItemDatabase::Instance().GetItemCopy(engine::Asset::Name());
}

std::shared_ptr<const Item> ItemReference::GetItemReadonly() const {
  return ItemDatabase::Instance().GetItemReadonly(engine::Asset::Name());
}

void ItemReferenceStackable::Describe(engine::Description<ItemReferenceStackable>& d) {
  d.Base<ItemConstructor>()
      .Needed("itemName", &ItemReferenceStackable::itemName)
      .Field("amount", &ItemReferenceStackable::amount);
}

std::shared_ptr<Item> ItemReferenceStackable::GetItemCopy() const {
  auto item = ItemDatabase::Instance().GetItemCopy(itemName);
  // If the item is null or can't be stacked, the cast gives null, and the item is returned without
  // using the amount.
  if (auto* stack = dynamic_cast<IStackable*>(item.get())) stack->SetAmount(amount);
  return item;
}

void OldDrop::Describe(engine::Description<OldDrop>& d) {
  d.Needed("item", &OldDrop::item).Field("chance", &OldDrop::chance);
}

void DropPack::Describe(engine::Description<DropPack>& d) { d.Field("drops", &DropPack::drops); }

}  // namespace game
