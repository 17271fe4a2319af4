#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "engine/object/Ref.h"
#include "game/core/Registry.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

template <class Input>
class Formula;
class CurrencyItemBase;
class EquipmentStatModifierAsset;
class EquipmentType;
class IItemData;
class ItemAsset;
class ItemInstance;
class OlderItems;
class ResourceItemBase;
enum class CurrencyType : int;
enum class EquipmentTypeEnum : int;

// The registry of items: every asset by its id, the curves by which items and their owners grow,
// and the items that the rules ask for by name.
class ItemFiles : public Registry<ItemFiles> {
 public:
  engine::Ref<Formula<Rarity>> RarityStatFormula;
  engine::Ref<Formula<int>> EnchantmentStatFormula;
  engine::Ref<Formula<float>> EnemyDropQualityFormula;
  engine::Ref<Formula<float>> EnemyCrystalDropFormula;
  engine::Ref<Formula<float>> EnemyGoldDropFormula;

  // Currencies as items.
  engine::Ref<CurrencyItemBase> GoldItemBase;
  engine::Ref<CurrencyItemBase> CrystalItemBase;
  // What is left of runes and cards, of equipment, and of skill books.
  engine::Ref<ResourceItemBase> GemDustAsset;
  engine::Ref<ResourceItemBase> MagicSubstanceAsset;
  engine::Ref<ResourceItemBase> EssenceOfEnlightenmentAsset;

  // Reads the items of older games.
  engine::Ref<game::OlderItems> OlderItems;

  // Every item that there is.
  engine::AssetFolder<ItemAsset> itemAssets;
  // What rolls the modifiers of equipment.
  engine::AssetFolder<EquipmentStatModifierAsset> statModifierAssets;

  // Makes the items known by their ids, up to the first that can't be: two with one id would turn
  // what players own into something else.
  void Initialize() override;

  // In the order in which they were registered.
  const std::vector<engine::Ref<ItemAsset>>& GetAssets() const { return registered; }
  // None for an id that is empty, unknown, or that of an asset of another class.
  template <class T = ItemAsset>
  T* TryGetItemBase(const std::string& id) const {
    return dynamic_cast<T*>(Find(id));
  }
  // Makes an item anew from its record; none when its asset isn't known.
  std::shared_ptr<ItemInstance> GetItem(const IItemData& data) const;
  // The same from its text; none also when that is no such record.
  std::shared_ptr<ItemInstance> TryGetItemFromData(const std::string& json) const;

  // Null for an id that is unknown.
  const EquipmentStatModifierAsset* TryGetStatModifierAsset(const std::string& id) const;
  const FixedRarity* TryGetRarity(const std::string& id) const;
  // What the numbers of older games mean: the first of all for one that isn't listed.
  const EquipmentType& GetEquipmentTypeAsset(EquipmentTypeEnum type) const;
  const engine::Ref<FixedRarity>& LegacyRarityIndexToRarity(int index) const;
  const engine::Ref<FixedSubrarity>& LegacySubrarityIndexToSubrarity(int index) const;

  static void Describe(engine::Description<ItemFiles>& description);

 private:
  void RegisterItems();
  bool Register(const std::string& id, ItemAsset& asset);
  void RegisterStatModifiers();
  ItemAsset* Find(const std::string& id) const;

  std::vector<engine::Ref<FixedRarity>> rarities;
  SerializablePairs<EquipmentTypeEnum, engine::Ref<EquipmentType>> legacyEquipmentTypes;
  SerializablePairs<int, engine::Ref<FixedRarity>> legacyRarityIndexes;
  SerializablePairs<int, engine::Ref<FixedSubrarity>> legacySubrarityIndexes;
  std::vector<engine::Ref<ItemAsset>> registered;
  std::map<std::string, ItemAsset*> byId;
  std::map<std::string, EquipmentStatModifierAsset*> statModifiersById;
};

}  // namespace game
