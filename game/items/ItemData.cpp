/*
 * Converts item records to JSON text and back, and fills them from living items. ToJson and
 * FromJson handle every record class alike, because the virtual Info tells them which class they
 * have and its Describe lists the fields. The constructors copy the current state of an item,
 * starting with the id of its asset in ItemDataId.
 */
#include "game/items/ItemData.h"

#include "engine/content/Describe.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

std::string ToJson(const IItemData& data) {
  engine::Writer writer;
  // The cast to void gives the address of the complete object, which is what Info describes. The
  // address of the IItemData part alone needn't be the same.
  data.Info().Write(dynamic_cast<const void*>(&data), writer);
  return writer.Result();
}

bool FromJson(std::string_view text, IItemData& data) {
  return engine::ReadSaved(text, [&data](const engine::Reader& reader) {
    data.Info().Read(dynamic_cast<void*>(&data), reader);
  });
}

ItemDataId::ItemDataId(const ItemInstance& item) : baseItemId(item.ItemAsset().Id()) {}

const engine::ClassInfo& ItemDataId::Info() const { return engine::InfoOf<ItemDataId>(); }

void ItemDataId::Describe(engine::Description<ItemDataId>& d) {
  d.Field("baseItemId", &ItemDataId::baseItemId);
}

// The bool from Bound is stored in an int, so b is 0 or 1 here, and the method Bound takes any
// other nonzero value as bound, too.
DefaultData::DefaultData(const ItemInstance& item)
    : ItemDataId(item), locked(item.Locked()), b(item.Bound()) {}

const engine::ClassInfo& DefaultData::Info() const { return engine::InfoOf<DefaultData>(); }

void DefaultData::Describe(engine::Description<DefaultData>& d) {
  d.Base<ItemDataId>().Field("locked", &DefaultData::locked).Field("b", &DefaultData::b);
}

LockableStackData::LockableStackData(const ItemInstance& item)
    : ItemDataId(item), locked(item.Locked()), amount(item.Amount()) {}

const engine::ClassInfo& LockableStackData::Info() const {
  return engine::InfoOf<LockableStackData>();
}

void LockableStackData::Describe(engine::Description<LockableStackData>& d) {
  d.Base<ItemDataId>()
      .Field("locked", &LockableStackData::locked)
      .Field("amount", &LockableStackData::amount);
}

DefaultStackableData::DefaultStackableData(const ItemInstance& item)
    : ItemDataId(item), amount(item.Amount()), locked(item.Locked()), b(item.Bound()) {}

const engine::ClassInfo& DefaultStackableData::Info() const {
  return engine::InfoOf<DefaultStackableData>();
}

// The amount stands before the lock here, unlike in LockableStackData. Keep the two orders apart.
void DefaultStackableData::Describe(engine::Description<DefaultStackableData>& d) {
  d.Base<ItemDataId>()
      .Field("amount", &DefaultStackableData::amount)
      .Field("locked", &DefaultStackableData::locked)
      .Field("b", &DefaultStackableData::b);
}

}  // namespace game
