#pragma once

#include <optional>

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/IEquipable.h"

namespace game {

class ToolItem;

// A kind of tool, such as a pickaxe. Each kind gathers a different resource.
class ToolType : public engine::Asset {
 public:
  // The localization key of the kind's name.
  const std::string& Name() const { return name; }

  static void Describe(engine::Description<ToolType>& d);

 private:
  std::string name;
};

struct ToolItemData : ItemDataId {
  bool locked = false;
  int currentDurability = 0;
  int b = 0;  // whether the tool is bound: 0 or 1

  ToolItemData() = default;
  explicit ToolItemData(const ToolItem& item);
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<ToolItemData>& d);
};

class ToolItemBase : public ExtendedItemAsset<ToolItem, ToolItemData>, public IHasDurability {
 public:
  const game::ToolType& ToolType() const { return *toolType; }
  // The amount of resources that the hero gathers with the tool is multiplied by this.
  float LootingMultiplier() const { return lootingMultiplier; }
  // The price of a new tool.
  int GetPrice(CurrencyType currency) const override;

  int AlmostBrokenDurability() const override { return 5; }
  int MaxDurability() const override { return maxDurability; }
  int CurrentDurability() const override { return maxDurability; }

  bool Stackable() const override { return false; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Tool"); }
  ItemInspectionData GetInspectableData(const Player* viewer) const override;
  std::shared_ptr<ToolItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<ToolItemBase>& d);

 private:
  engine::Ref<game::ToolType> toolType;
  int maxDurability = 0;
  float lootingMultiplier = 1;
  std::optional<int> price;  // in gold; if empty, the rarity decides
  // The localization key of a description that several items share. Empty when the item has its own
  // description.
  std::string descriptionKey;
};

// A tool with which the hero gathers resources. It wears out with each use, and is destroyed when
// it is worn out.
class ToolItem : public ItemInstanceOf<ToolItemBase, ToolItemData>, public IDurable {
 public:
  explicit ToolItem(const ToolItemBase& itemBase)
      : ItemInstanceOf(itemBase), currentDurability(itemBase.MaxDurability()) {}

  const game::ToolType& ToolType() const { return ItemAssetT().ToolType(); }
  float LootingMultiplier() const { return ItemAssetT().LootingMultiplier(); }
  int GetPrice(CurrencyType currency) const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  int AlmostBrokenDurability() const override { return 5; }
  int MaxDurability() const override { return ItemAssetT().MaxDurability(); }
  int CurrentDurability() const override { return currentDurability; }
  void DealDamage(int amount) override;
  void RepairPartially(int amount) override;

  ToolItemData GetDataT() const override { return ToolItemData(*this); }
  void SetDataT(const ToolItemData& data) override;

 private:
  void ChangeDurability(int delta);

  int currentDurability;
};

}  // namespace game
