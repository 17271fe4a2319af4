#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatTexts.h"
#include "game/items/ItemAssetInfo.h"
#include "game/legacy_items/Jewels.h"

namespace game {

class ItemContainer;

// Armour, weapons, shields and the like from old saves. They are never replaced by items of the
// newer kind (ItemInstance). But the hero can wear, enchant, repair, sell and melt them like any
// other gear.
class Armor : public SavableKind<Armor>,
              public IEquipable,
              public IMeltable,
              public IReforgeable,
              public ILevelable,
              public IEnchantable,
              public IReapirable,
              public IDurable,
              public IHasGemContainer {
 public:
  using Modifiers = std::vector<StatModifier>;

  Armor() = default;
  // If durability is 0, the armour gets the usual durability for its rarity.
  Armor(const std::string& ownName, int ownRarity, EquipmentTypeEnum type, int ownLvl,
        Modifiers main, Modifiers special, bool isUnique, int durability);
  Armor(const Armor& other);

  int LastVersion() const override { return 12; }
  void OnAfterDeserialize() override;
  void Complete() override;

  const game::EquipmentType& EquipmentType() const override;
  // Empty while the armour is broken.
  Modifiers GetStatModifiers() const override;
  std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const override { return {}; }
  float GetTotalGearScore() const override;
  float GetItemGearScore() const override { return GetTotalGearScore(); }
  game::GemContainer& GemContainer() const override { return *gemContainer; }

  std::string GetLocalizedItemType() const override;
  std::string GetDescription() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;
  int GetPrice(CurrencyType currency) const override;
  ItemAssetInfo GetMeltResource() const override;
  bool IsBoundOrContainsBoundElements() const override;

  int Lvl() const override { return lvl; }
  void SetLvl(int newLvl) override;
  // Old armour can't gain levels. This price is shown, but never paid.
  ItemAssetInfo GetLevelIncreasementPrice(int lvls) const override;
  bool TryIncreaseLevels(int, ItemContainer&) override { return false; }
  std::vector<VisualStatModifier> GetReforgeableModifiers() const override;

  int MaxEnchantment() const override { return 20; }
  int Enchantment() const override { return enchantment; }
  float EnchantChance() const override;
  float DisenchantPrice() const override;
  std::vector<VisualStatModifier> GetEnchantableModifiers() const override {
    return GetReforgeableModifiers();
  }
  int GetEnchantPrice(int step) const override;
  void SetEnchant(int newEnchantment) override;

  int AlmostBrokenDurability() const override;
  int MaxDurability() const override { return maxDurability; }
  int CurrentDurability() const override { return currentDurability; }
  // Each time the armour breaks, its maximum durability decreases.
  void DealDamage(int amount) override;
  void RepairPartially(int amount) override;
  void Repair() override;
  float GetRepairPrice() const override;

  static void Describe(engine::Description<Armor>& d);

 protected:
  void UpdateObsolete() override;

 private:
  void MakeGemContainer();
  int GetNextSocketPrice(int nextSocketCount) const;
  std::vector<GemSlotData> GetGemSlots() const;
  void SetGemSlots(const std::vector<GemSlotData>& saved) { gemSlotsData = saved; }
  void CalculateMainModifiers();
  void OnGrown();

  // These convert records of older layouts. See ArmorMigration.cpp.
  void RescaleStats();
  void MoveSpeedToSpecials();
  void CapSpecials();
  void TakeGrowthOut();
  void RenewGems();

  EquipmentTypeEnum ArmorType = EquipmentTypeEnum::Helmet;
  int lvl = 0;
  int enchantment = 0;
  Modifiers baseMainModifiers;  // the values for level 0
  Modifiers specialModifiers;
  int maxDurability = 0;
  int currentDurability = 0;
  // The sockets from the save file. Only used until gemContainer exists: from then on, the sockets
  // in gemContainer are saved.
  std::vector<GemSlotData> gemSlotsData;
  // These lists are only filled while a record of an older layout is being read.
  Modifiers Stats;
  Modifiers mainModifiers;
  std::vector<OldGemSlot> gemSlots;

  Modifiers dynamicMainModifiers;
  mutable std::optional<game::GemContainer> gemContainer;
};

}  // namespace game
