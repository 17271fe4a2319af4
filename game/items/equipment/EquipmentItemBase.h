#pragma once

#include <string>
#include <vector>

#include "game/characters/classes/EquipmentType.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/ModifierAssets.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/CardItem.h"

namespace game {

class CharacterClasses;
class EquipmentItem;
class EquipmentSetAsset;
class PassiveSkillAsset;

// The record in which a piece of equipment is saved.
struct EquipmentItemData : DefaultData {
  int v = 2;
  int lvl = 0;
  int enchantment = 0;
  int currentDurability = 0;
  // Empty for items whose modifiers aren't random, such as unique ones.
  std::vector<RandomModifierData> mainModifiersData;
  std::vector<RandomModifierData> additionalModifiersData;
  std::vector<GemSlotData> gemSlotsData;
  std::vector<ItemSocketData> runeSocketsData;
  // ecd is the inserted card, lvlsInc the number of bought levels, lvlInv the magic substance that
  // was paid for them, and rs the item's random seed.
  CardContainerData ecd;
  int lvlsInc = 0;
  int lvlInv = 0;
  int rs = 0;

  using DefaultData::DefaultData;
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<EquipmentItemData>& d);
};

// Defines a piece of equipment: who can wear it, and which modifiers its items get.
class EquipmentItemBase : public ExtendedItemAsset<EquipmentItem, EquipmentItemData>,
                          public IHasDurability,
                          public IHasClassLimitations,
                          public IHasLevel {
 public:
  using Modifiers = std::vector<RandomStatModifier>;

  // The level of new items.
  int Lvl() const override { return lvl; }
  const game::EquipmentType& EquipmentType() const { return *equipmentType; }
  const CharacterClasses& RequiredClasses() const { return *requiredClasses; }
  bool CanUse(Class characterClass) const override;
  EquipmentVersion Version() const { return version; }
  const std::vector<engine::Ref<PassiveSkillAsset>>& PassiveSkillBases() const {
    return passiveSkillBases;
  }
  const engine::Ref<EquipmentSetAsset>& Set() const { return set; }

  bool Stackable() const override { return false; }
  int AlmostBrokenDurability() const override { return 20; }
  int MaxDurability() const override { return 100; }
  int CurrentDurability() const override { return 100; }

  // A factor that grows with the rarity. Some prices are multiplied by it.
  int RarityStatsIncreasement() const;
  // How many additional modifiers a new item gets.
  int GetModifiersAmount() const;

  // The following functions return the modifiers for one item. Unique items always have the same
  // main and additional modifiers. For other items, these are rolled, or restored from their saved
  // form.
  const std::vector<engine::Ref<EquipmentStatModifierAsset>>& BaseStatModifiers() const {
    return baseStatModifiers;
  }
  Modifiers GetMainModifiers(engine::SeededRandom* random) const;
  Modifiers GetMainModifiers(const std::vector<RandomModifierData>& datas) const;
  Modifiers GetAdditionalModifiers(engine::SeededRandom* random) const;
  // GetAdditionalModifiers sorts the modifiers for display. This function keeps the order in which
  // they were rolled.
  Modifiers RollAdditionalModifiers(engine::SeededRandom* random) const;
  Modifiers GetAdditionalModifiers(const std::vector<RandomModifierData>& datas) const;

  // Describes an item that doesn't exist yet. Returns an empty text unless the item is unique: the
  // stats of other items are random.
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override;
  std::shared_ptr<EquipmentItem> GetItemInstanceT() const override;
  std::shared_ptr<EquipmentItem> GetItemInstanceT(const EquipmentItemData& data) const override;

  static void Describe(engine::Description<EquipmentItemBase>& d);

 private:
  int lvl = 1;
  engine::Ref<game::EquipmentType> equipmentType;
  engine::Ref<CharacterClasses> requiredClasses;
  EquipmentVersion version = EquipmentVersion::V4;
  bool boundByDefault = false;
  std::vector<engine::Ref<EquipmentStatModifierAsset>> baseStatModifiers;
  std::vector<engine::Ref<EquipmentStatModifierAsset>> mainStatModifierBases;
  engine::Ref<IEquipmentModifierAssetsGroup> randomModifiersAsset;
  std::vector<FixedStatModifier> mainUniqueStatModifiers;
  std::vector<FixedStatModifier> additionalUniqueStatModifiers;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillBases;
  engine::Ref<EquipmentSetAsset> set;
};

}  // namespace game
