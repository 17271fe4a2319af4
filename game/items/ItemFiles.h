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

// The registry of items: finds each item asset by its id. Also holds the formulas for loot and for
// the stats of equipment, and the items that the code needs by name.
class ItemFiles : public Registry<ItemFiles> {
 public:
  engine::Ref<Formula<Rarity>> RarityStatFormula;
  engine::Ref<Formula<int>> EnchantmentStatFormula;
  engine::Ref<Formula<float>> EnemyDropQualityFormula;
  engine::Ref<Formula<float>> EnemyCrystalDropFormula;
  engine::Ref<Formula<float>> EnemyGoldDropFormula;

  // The items that stand for currencies.
  engine::Ref<CurrencyItemBase> GoldItemBase;
  engine::Ref<CurrencyItemBase> CrystalItemBase;
  // What the player gets for melting: gem dust from runes and cards, magic substance from
  // equipment, essence of enlightenment from skill books.
  engine::Ref<ResourceItemBase> GemDustAsset;
  engine::Ref<ResourceItemBase> MagicSubstanceAsset;
  engine::Ref<ResourceItemBase> EssenceOfEnlightenmentAsset;

  // Reads items that older versions of the game have saved.
  engine::Ref<game::OlderItems> OlderItems;

  engine::AssetFolder<ItemAsset> itemAssets;
  // The assets that roll the stat modifiers of equipment.
  engine::AssetFolder<EquipmentStatModifierAsset> statModifierAssets;

  // Registers all items by their ids. If an item has no id, or the id of another item, logs an
  // error and stops: this item and all after it stay unknown. Going on would be worse: if two items
  // had the same id, items that players own could turn into different ones.
  void Initialize() override;

  // In the order of registration.
  const std::vector<engine::Ref<ItemAsset>>& GetAssets() const { return registered; }
  // Null when the id is empty or unknown, or when its asset isn't a T.
  template <class T = ItemAsset>
  T* TryGetItemBase(const std::string& id) const {
    return dynamic_cast<T*>(Find(id));
  }
  // Creates an item from its record. Null when the record's asset is unknown.
  std::shared_ptr<ItemInstance> GetItem(const IItemData& data) const;
  // Creates an item from the JSON text of its record. Null when the text isn't a valid record or
  // its asset is unknown.
  std::shared_ptr<ItemInstance> TryGetItemFromData(const std::string& json) const;

  // Null for an unknown id.
  const EquipmentStatModifierAsset* TryGetStatModifierAsset(const std::string& id) const;
  const FixedRarity* TryGetRarity(const std::string& id) const;
  // These functions translate the numbers that older versions of the game have saved. For a number
  // that isn't listed, they return the first entry of the list.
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
