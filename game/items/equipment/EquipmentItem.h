#pragma once

#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/EquipmentItemBase.h"
#include "game/items/equipment/EquipmentItemStats.h"
#include "game/items/equipment/IEquipable.h"

namespace game {

class ItemContainer;

// A piece of equipment. It has a level of its own, can be enchanted, and wears out.
class EquipmentItem : public ItemInstanceOf<EquipmentItemBase, EquipmentItemData>,
                      public IEquipable,
                      public IMeltable,
                      public IReforgeable,
                      public ILevelable,
                      public IEnchantable,
                      public IReapirable,
                      public IDurable,
                      public IHasGemContainer,
                      public IHasClassLimitations,
                      public IHasLimitation {
 public:
  // Creates a new item with random stats. With a generator, the same seed gives the same item.
  EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                engine::SeededRandom* random = nullptr);
  // Creates an item with given modifiers. Some recipes use this to pass on modifiers of an
  // ingredient.
  EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl,
                const std::vector<RandomModifierData>& mainModifiersData,
                const std::vector<RandomModifierData>& additionalModifiersData);
  // Also copies the gems, runes and the card in the item.
  EquipmentItem(const EquipmentItem& other);

  const game::EquipmentType& EquipmentType() const override { return ItemAssetT().EquipmentType(); }
  bool CanUse(Class characterClass) const override { return ItemAssetT().CanUse(characterClass); }
  // Whether the character can wear the item now. Its class and its level decide.
  bool CanUse(const Character& character) const override;
  // Empty while the item is broken.
  std::vector<StatModifier> GetStatModifiers() const override;
  std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const override;
  float GetTotalGearScore() const override;
  float GetItemGearScore() const override { return stats.GetItemGearScore(); }
  const EquipmentItemStats& Stats() const { return stats; }
  // A random number from 0 to 999 that the item keeps for its whole life. Recipes use it as a seed,
  // so that the same ingredients always give the same result.
  int GetSeed() const { return randomSeed; }

  // Null when equipment of this type takes no runes.
  game::RuneContainer* RuneContainer() const { return GetComponent<game::RuneContainer>(); }
  game::GemContainer& GemContainer() const override { return *GetComponent<game::GemContainer>(); }
  game::CardContainer& CardContainer() const { return *GetComponent<game::CardContainer>(); }
  bool IsBoundOrContainsBoundElements() const override;

  std::string GetDescription() const override;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<ItemInstance> GetPreview() const override;
  ItemAssetInfo GetMeltResource() const override;

  int Lvl() const override { return lvl; }
  void SetLvl(int newLvl) override;
  // LvlsIncreased is the number of levels that the player has bought, LvlInvested the magic
  // substance that was paid for them. The player can undo these levels for gold, and gets back part
  // of the substance.
  int LvlsIncreased() const { return lvlsIncreased; }
  int LvlInvested() const { return lvlInvested; }
  ItemAssetInfo GetLevelIncreasementPrice(int lvls) const override;
  ItemAssetInfo GetLevelIncreasementPrice(int currentLvl, int lvlsToIncrease) const;
  bool TryIncreaseLevels(int lvls, ItemContainer& itemContainer) override;
  std::vector<VisualStatModifier> GetReforgeableModifiers() const override {
    return stats.GetReforgeableModifiers();
  }
  ItemAssetInfo GetLevelDecreasementPrice(int lvls) const;
  // Returns what the player gets back for undone levels. Empty when that is nothing.
  ItemAssetInfo GetLevelDecreasementResources(int lvls) const;
  bool TryDecreaseLevels(int lvls, ItemContainer& itemContainer);

  int MaxEnchantment() const override { return 20; }
  int Enchantment() const override { return enchantment; }
  float EnchantChance() const override;
  float DisenchantPrice() const override;
  std::vector<VisualStatModifier> GetEnchantableModifiers() const override {
    return stats.GetEnchantableModifiers();
  }
  int GetEnchantPrice(int step) const override;
  void SetEnchant(int newEnchantment) override;

  int AlmostBrokenDurability() const override { return 20; }
  int MaxDurability() const override { return 100; }
  int CurrentDurability() const override { return currentDurability; }
  void DealDamage(int amount) override;
  void RepairPartially(int amount) override;
  void Repair() override;
  float GetRepairPrice() const override;

  // Returns the price of one more gem socket. "nextSocketCount" includes the new socket.
  int GetNextGemSocketPrice(int nextSocketCount) const;
  int GetNextRuneSocketPrice() const;

  EquipmentItemData GetDataT() const override;
  void SetDataT(const EquipmentItemData& data) override;

 private:
  EquipmentItem(const EquipmentItemBase& itemBase, int ownLvl, int seed,
                EquipmentItemBase::Modifiers main, EquipmentItemBase::Modifiers additional);

  void AddParts();
  // Whether the hero wears this item in the off hand, where runes have no effect.
  bool IsInOffHand() const;
  void CalculateStats();
  void OnGrown();
  void ChangeDurability(int amount);
  // Returns the price of all levels after "fromLvl", up to and including "toLvl".
  int GetLevelsPrice(int fromLvl, int toLvl) const;
  float GetUpgradableGearScore() const;

  static constexpr int highestLvl = 200;

  EquipmentItemStats stats;
  int lvl;
  int enchantment = 0;
  int currentDurability = 100;
  int lvlsIncreased = 0;
  int lvlInvested = 0;
  int randomSeed;
};

}  // namespace game
