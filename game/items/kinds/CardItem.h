#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/equipment/FixedStatName.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class CardItem;
class EquipmentType;

// Defines a card. A piece of equipment can hold one, and is better for it.
class CardItemAsset : public ExtendedItemAsset<CardItem, DefaultStackableData> {
 public:
  // Of the equipment.
  int RequiredLvl() const { return requiredLvl; }
  // Empty for one that fits everywhere.
  const std::vector<engine::Ref<EquipmentType>>& RequiredTypes() const { return requiredTypes; }
  const std::vector<FixedStatModifier>& Modifiers() const { return modifiers; }
  // On a piece of this level; what piece it is makes no difference.
  int GetScore(int equipmentLevel) const;

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Card"); }
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<CardItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<CardItemAsset>& d);

 private:
  int requiredLvl = 1;
  std::vector<engine::Ref<EquipmentType>> requiredTypes;
  std::vector<FixedStatModifier> modifiers;
};

class CardItem : public PlainItem<CardItemAsset>, public IMeltable {
 public:
  using PlainItem::PlainItem;

  bool SupportsEquipmentType(const EquipmentType& type) const;
  ItemAssetInfo GetMeltResource() const override;
};

// What is saved of the card in a piece of equipment.
struct CardContainerData {
  std::string ei;  // the id alone, as older games wrote it
  DefaultStackableData d;

  static void Describe(engine::Description<CardContainerData>& data);
};

// The place for a card in a piece of equipment.
class CardContainer : public IItemComponent {
 public:
  const std::shared_ptr<CardItem>& Card() const { return enchantmentItem; }
  bool IsEnchanted() const { return enchantmentItem != nullptr; }
  // Whoever enchants makes sure that none is there yet: it would be lost.
  void SetEnchantment(std::shared_ptr<CardItem> card);
  // Null when there was none.
  std::shared_ptr<CardItem> RemoveEnchantment();
  bool ContainsBoundItems() const { return IsEnchanted() && enchantmentItem->Bound(); }

  CardContainerData GetData() const;
  void SetData(const CardContainerData& data);

  engine::Event<> ChangedEvent;

 private:
  std::shared_ptr<CardItem> enchantmentItem;
  CardContainerData unknown;  // of a card that only a newer game knows
};

}  // namespace game
