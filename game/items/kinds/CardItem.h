#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/equipment/FixedStatName.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class CardItem;
class EquipmentType;

// Defines a card. A piece of equipment can hold one card, which improves it.
class CardItemAsset : public ExtendedItemAsset<CardItem, DefaultStackableData> {
 public:
  // The level that a piece of equipment needs to hold this card.
  int RequiredLvl() const { return requiredLvl; }
  // Empty when the card fits all types of equipment.
  const std::vector<engine::Ref<EquipmentType>>& RequiredTypes() const { return requiredTypes; }
  const std::vector<FixedStatModifier>& Modifiers() const { return modifiers; }
  // The gear score that the card adds to equipment of this level. The type of the equipment makes
  // no difference.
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

// The record in which a piece of equipment saves its card.
struct CardContainerData {
  std::string ei;  // only the card's id, as older versions of the game saved it
  DefaultStackableData d;

  static void Describe(engine::Description<CardContainerData>& data);
};

// The slot for a card in a piece of equipment.
class CardContainer : public IItemComponent {
 public:
  const std::shared_ptr<CardItem>& Card() const { return enchantmentItem; }
  bool IsEnchanted() const { return enchantmentItem != nullptr; }
  // Make sure that the slot is empty: a card that is already in it would be lost.
  void SetEnchantment(std::shared_ptr<CardItem> card);
  // Returns the card that was in the slot, or null.
  std::shared_ptr<CardItem> RemoveEnchantment();
  bool ContainsBoundItems() const { return IsEnchanted() && enchantmentItem->Bound(); }

  CardContainerData GetData() const;
  void SetData(const CardContainerData& data);

  engine::Event<> ChangedEvent;

 private:
  std::shared_ptr<CardItem> enchantmentItem;
  CardContainerData unknown;  // the record of a card that this version of the game doesn't know
};

}  // namespace game
