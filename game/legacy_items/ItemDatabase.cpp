/*
 * Looks up old items by name and turns old save records back into items. GetItemCopy clones an
 * entry of the items table, and GetItemReadonly keeps one such clone for each name. TryRead takes
 * another path: MakeOfType creates an empty object for the record's type, the saved text fills it,
 * and the result is exchanged for its newer version if it has one.
 */
#include "game/legacy_items/ItemDatabase.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/legacy_items/Resource.h"

namespace game {

ENGINE_CLASS(ItemDatabase);

void OldGem::Describe(engine::Description<OldGem>& d) {
  d.Field("stat", &OldGem::stat)
      .Field("values", &OldGem::values)
      .Field("becomes", &OldGem::becomes);
}

void OldResource::Describe(engine::Description<OldResource>& d) {
  d.Field("gold", &OldResource::gold)
      .Field("other", &OldResource::other)
      .Field("otherIsForAll", &OldResource::otherIsForAll)
      .Field("description", &OldResource::description)
      .Field("version", &OldResource::version)
      .Field("becomes", &OldResource::becomes);
}

void ItemDatabase::Describe(engine::Description<ItemDatabase>& d) {
  d.Base<OlderItems>()
      .Field("resources", &ItemDatabase::resources)
      .Field("gems", &ItemDatabase::gems)
      .Field("artifacts", &ItemDatabase::artifacts)
      .Field("potions", &ItemDatabase::potions)
      .Field("others", &ItemDatabase::others)
      .Field("items", &ItemDatabase::items);
}

const ItemDatabase& ItemDatabase::Instance() {
  // The cast is to a reference, so it throws std::bad_cast if ItemFiles holds another kind of
  // OlderItems.
  return dynamic_cast<const ItemDatabase&>(*ItemFiles::Instance()->OlderItems);
}

std::shared_ptr<SavableItem> ItemDatabase::GetItemCopy(const std::string& name) const {
  const auto* known = items.TryGetValue(name);
  if (!known) {
    engine::LogWarning("No item with name " + name);
    return nullptr;
  }
  // The table's own item must stay unchanged, so callers get a clone. The name has to be set
  // before Complete, because a Resource takes its kind from it.
  auto copy = std::dynamic_pointer_cast<SavableItem>((*known)->Clone());
  if (copy->name.empty()) copy->name = name;
  copy->Complete();
  return copy;
}

const std::shared_ptr<SavableItem>& ItemDatabase::GetItemReadonly(const std::string& name) const {
  auto cached = cachedItems.find(name);
  // A null result is stored too, which is why an unknown name isn't looked up and logged again.
  if (cached == cachedItems.end()) cached = cachedItems.emplace(name, GetItemCopy(name)).first;
  return cached->second;
}

std::shared_ptr<SavableItem> ItemDatabase::MakeOfType(const std::string& type) const {
  const engine::RegisteredClass* known = engine::ClassByName(type);
  // Resource is left out here because an object made without a kind would have no entry in the
  // resources table.
  if (known && known->create && known->info().Is(engine::InfoOf<SavableItem>()) &&
      known->type != typeid(Resource)) {
    return std::dynamic_pointer_cast<SavableItem>(std::shared_ptr(known->create()));
  }
  // Kinds of resources have no class of their own: the record's type is itself the key in the
  // table.
  return resources.TryGetValue(type) ? std::make_shared<Resource>(type) : nullptr;
}

std::shared_ptr<Item> ItemDatabase::TryRead(const ObjectData& record) const {
  auto item = MakeOfType(record.Type);
  // In old records, the ScrollOfTransferring is only called "Scroll": there was no other scroll
  // then.
  if (!item) item = MakeOfType(Replace(record.Type, "Scroll", "ScrollOfTransferring"));
  if (!item) return nullptr;
  // Old records write these two keys with a capital letter, but the fields are now read in lower
  // case.
  std::string text = Replace(record.SerializedObject, "\"Rarity\":", "\"rarity\":");
  text = Replace(text, "\"Name\":", "\"name\":");
  bool isRecord = false;
  engine::ReadSaved(text, [&](const engine::Reader& reader) {
    isRecord = reader.IsObject();
    // The cast to void* gives the address of the whole object, which can differ from that of its
    // SavableItem part. Read needs it because it works with the description of the object's actual
    // class.
    if (isRecord) engine::ClassOf(*item)->info().Read(dynamic_cast<void*>(item.get()), reader);
  });
  if (!isRecord) return nullptr;
  // Updates values from older layouts, so it must come before the search for a newer version,
  // which depends on them.
  item->OnAfterDeserialize();
  auto* updatable = dynamic_cast<const IUpdatableLegacyItem*>(item.get());
  auto updated = updatable ? updatable->TryGetNewItemVersion() : nullptr;
  if (updated) return updated;
  return item;
}

}  // namespace game
