/*
 * Splits an item of money into a shared definition, an instance and a plain record of the
 * instance's state. The instance stores no currency of its own but asks its asset, so the record
 * needs only the amount and the lock besides what its base keeps.
 */
#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

// Declared early, because the record and the asset both name this type before its definition.
class CurrencyItem;

struct CurrencyItemData : ItemDataId {
  int amount = 0;
  bool locked = false;

  // Must be spelled out, since the constructor below suppresses the implicit one.
  CurrencyItemData() = default;
  explicit CurrencyItemData(const CurrencyItem& item);
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<CurrencyItemData>& d);
};

// Defines money in the form of an item, for chests and rewards.
class CurrencyItemBase : public ExtendedItemAsset<CurrencyItem, CurrencyItemData> {
 public:
  // The return type needs its namespace, because inside the class the plain name means this
  // method.
  game::CurrencyType CurrencyType() const { return currencyType; }

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Currency"); }

  std::shared_ptr<CurrencyItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<CurrencyItemBase>& d);

 private:
  game::CurrencyType currencyType{};
};

// An amount of money. A container that receives it puts it into the current player's wallet.
class CurrencyItem : public ItemInstanceOf<CurrencyItemBase, CurrencyItemData>,
                     public IAutoConsumable,
                     public IHasActions {
 public:
  explicit CurrencyItem(const CurrencyItemBase& itemBase, int ownAmount = 1);

  game::CurrencyType CurrencyType() const { return ItemAssetT().CurrencyType(); }

  std::vector<ActionData<Player>> GetActionsData() override;
  void Consume(Player& consumer) override;

  CurrencyItemData GetDataT() const override { return CurrencyItemData(*this); }
  void SetDataT(const CurrencyItemData& data) override;
};

}  // namespace game
