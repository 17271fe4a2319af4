/*
 * Builds the lookup tables for items and stat modifiers, and uses them to turn saved records back
 * into items. Initialize must run before any lookup by id, since Find and TryGetStatModifierAsset
 * read only the maps that it fills. Loading goes from the id in a record to the asset, which
 * creates the item, and then the record sets the item's state. The lookups for rarities and legacy
 * numbers search the described lists directly and don't depend on Initialize.
 */
#include "game/items/ItemFiles.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/Formulas.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemInstance.h"
#include "game/items/OlderItems.h"
#include "game/items/equipment/ModifierAssets.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/money/CurrencyItem.h"

namespace game {

ENGINE_CLASS(ItemFiles);

// The members registered, byId and statModifiersById aren't listed, because Initialize derives
// them from the asset folders.
void ItemFiles::Describe(engine::Description<ItemFiles>& description) {
  description.Field("RarityStatFormula", &ItemFiles::RarityStatFormula)
      .Field("EnchantmentStatFormula", &ItemFiles::EnchantmentStatFormula)
      .Field("EnemyDropQualityFormula", &ItemFiles::EnemyDropQualityFormula)
      .Field("EnemyCrystalDropFormula", &ItemFiles::EnemyCrystalDropFormula)
      .Field("EnemyGoldDropFormula", &ItemFiles::EnemyGoldDropFormula)
      .Field("GoldItemBase", &ItemFiles::GoldItemBase)
      .Field("CrystalItemBase", &ItemFiles::CrystalItemBase)
      .Field("GemDustAsset", &ItemFiles::GemDustAsset)
      .Field("MagicSubstanceAsset", &ItemFiles::MagicSubstanceAsset)
      .Field("EssenceOfEnlightenmentAsset", &ItemFiles::EssenceOfEnlightenmentAsset)
      .Field("OlderItems", &ItemFiles::OlderItems)
      .Field("itemAssets", &ItemFiles::itemAssets)
      .Field("statModifierAssets", &ItemFiles::statModifierAssets)
      .Field("rarities", &ItemFiles::rarities)
      .Field("legacyEquipmentTypes", &ItemFiles::legacyEquipmentTypes)
      .Field("legacyRarityIndexes", &ItemFiles::legacyRarityIndexes)
      .Field("legacySubrarityIndexes", &ItemFiles::legacySubrarityIndexes);
}

void ItemFiles::Initialize() {
  Registry::Initialize();
  RegisterItems();
  RegisterStatModifiers();
}

// Starts from empty tables, so that a second run doesn't take each id for a duplicate of itself.
void ItemFiles::RegisterItems() {
  registered.clear();
  byId.clear();
  for (const auto& asset : itemAssets) {
    // The order matters: each test relies on the ones before it, and the older id is only
    // registered after the current one. Both share one map, so an older id may not equal any id
    // registered so far, not even the asset's own.
    if (!asset || asset->Id().empty() || !Register(asset->Id(), *asset) ||
        (!asset->OlderId().empty() && !Register(asset->OlderId(), *asset))) {
      engine::LogError(
          (asset ? asset->key + ".json" : "a missing item") +
          ": no id, or the id of another item. This item and all after it are left out");
      if (asset) engine::LogError(asset->Name());
      return;
    }
    registered.push_back(asset);
  }
}

// A taken id keeps its first asset, since emplace doesn't overwrite, and the result is then false.
bool ItemFiles::Register(const std::string& id, ItemAsset& asset) {
  return byId.emplace(id, &asset).second;
}

// Stricter than RegisterItems: a missing or duplicate id throws and so ends Initialize.
void ItemFiles::RegisterStatModifiers() {
  statModifiersById.clear();
  for (const auto& asset : statModifierAssets) {
    if (!asset->Id().empty() && statModifiersById.emplace(asset->Id(), asset.Get()).second)
      continue;
    throw std::invalid_argument(asset->key + ".json: no id, or the id of another stat modifier");
  }
}

// Finds an asset by its current or its older id, so records with either one lead to the same
// asset. Empty ids are never registered and give null.
ItemAsset* ItemFiles::Find(const std::string& id) const {
  auto* found = TryGetValue(byId, id);
  return found ? *found : nullptr;
}

std::shared_ptr<ItemInstance> ItemFiles::GetItem(const IItemData& data) const {
  const ItemAsset* asset = Find(data.Id());
  if (!asset) return nullptr;
  auto item = asset->GetItemInstance();
  // A record of another class is ignored by SetData, which leaves the item as its asset created
  // it.
  item->SetData(data);
  return item;
}

std::shared_ptr<ItemInstance> ItemFiles::TryGetItemFromData(const std::string& json) const {
  // The text is read twice. The first pass only needs the asset's id, since the class of the full
  // record is unknown until the asset names it through RequiredData.
  ItemDataId named;
  if (!FromJson(json, named)) return nullptr;
  const ItemAsset* asset = Find(named.Id());
  if (!asset) return nullptr;
  auto data = asset->RequiredData();
  return FromJson(json, *data) ? GetItem(*data) : nullptr;
}

const EquipmentStatModifierAsset* ItemFiles::TryGetStatModifierAsset(const std::string& id) const {
  auto* found = TryGetValue(statModifiersById, id);
  return found ? *found : nullptr;
}

// Returns null for an empty id without searching, and skips empty entries of the list.
const FixedRarity* ItemFiles::TryGetRarity(const std::string& id) const {
  auto* found =
      id.empty() ? nullptr
                 : TryFind(rarities, [&id](const auto& each) { return each && each->Id() == id; });
  return found ? found->Get() : nullptr;
}

// The entry found is dereferenced, so each one must name an equipment type.
const EquipmentType& ItemFiles::GetEquipmentTypeAsset(EquipmentTypeEnum type) const {
  return *FindOrFirst(legacyEquipmentTypes, type);
}

const engine::Ref<FixedRarity>& ItemFiles::LegacyRarityIndexToRarity(int index) const {
  return FindOrFirst(legacyRarityIndexes, index);
}

const engine::Ref<FixedSubrarity>& ItemFiles::LegacySubrarityIndexToSubrarity(int index) const {
  return FindOrFirst(legacySubrarityIndexes, index);
}

}  // namespace game
