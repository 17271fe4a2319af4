#pragma once

#include <memory>
#include <string>

#include "engine/object/TypeName.h"
#include "game/foundation/DataAssetWithId.h"
#include "game/items/ItemData.h"
#include "game/items/tooltip/ItemInspectionData.h"

namespace game {

class FixedRarity;
class FixedSubrarity;
class ItemInstance;
enum class CurrencyType : int;

// Defines an item: its name, icon, rarity and price. Save files refer to the asset by its id. Never
// change an id, and never reuse the id of a removed item.
class ItemAsset : public DataAssetWithId, public IItemTranslatable, public IItemInspectable {
 public:
  // The id that save files of older versions of the game use for this item. Empty if there is none.
  const std::string& OlderId() const { return olderId; }
  // The localization key of the item's name. The key of its description is this key followed by
  // "Description".
  virtual const std::string& Name() const = 0;
  virtual engine::Ref<engine::Sprite> Icon() const = 0;
  // The icon of an item that lies on the ground.
  virtual engine::Ref<engine::Sprite> DropIcon() const { return Icon(); }
  virtual const engine::Ref<FixedRarity>& Rarity() const = 0;
  virtual const engine::Ref<FixedSubrarity>& Subrarity() const = 0;
  bool IsUnique() const;
  bool IsCursed() const;
  virtual bool Stackable() const = 0;

  virtual std::string GetDescription() const;
  // The price of a single piece.
  virtual int GetPrice(CurrencyType) const { return 0; }
  virtual std::string GetLocalizedItemType() const;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  virtual std::shared_ptr<ItemInstance> GetItemInstance() const = 0;
  // Returns an item with the saved state. Null when the record belongs to another kind of item.
  virtual std::shared_ptr<ItemInstance> GetItemInstance(const IItemData& data) const = 0;
  // Returns an empty record for saving an item of this asset. Each kind of item has its own class
  // of records.
  virtual std::unique_ptr<IItemData> RequiredData() const = 0;

  static void Describe(engine::Description<ItemAsset>& d);

 protected:
  static std::string LocalizeType(const std::string& key);

 private:
  std::string olderId;
};

// Connects a kind of assets with the class of its items (TInstance) and the record in which these
// items are saved (TData).
template <class TInstance, class TData>
class ItemAssetOf : public ItemAsset {
 public:
  using Instance = TInstance;

  virtual std::shared_ptr<TInstance> GetItemInstanceT() const = 0;
  virtual std::shared_ptr<TInstance> GetItemInstanceT(const TData& data) const {
    auto item = GetItemInstanceT();
    item->SetDataT(data);
    return item;
  }

  std::string GetLocalizedItemType() const override {
    return LocalizeType(engine::PlainName(typeid(TInstance)));
  }
  std::shared_ptr<ItemInstance> GetItemInstance() const override { return GetItemInstanceT(); }
  std::shared_ptr<ItemInstance> GetItemInstance(const IItemData& data) const override {
    auto* own = dynamic_cast<const TData*>(&data);
    return own ? GetItemInstanceT(*own) : nullptr;
  }
  std::unique_ptr<IItemData> RequiredData() const override { return std::make_unique<TData>(); }

  static void Describe(engine::Description<ItemAssetOf>& d) { d.template Base<ItemAsset>(); }
};

// Base of the assets of each kind of item. Adds the fields that all of these assets have in the
// JSON.
template <class TInstance, class TData>
class ExtendedItemAsset : public ItemAssetOf<TInstance, TData> {
 public:
  const std::string& Name() const override { return name; }
  engine::Ref<engine::Sprite> Icon() const override { return icon; }
  engine::Ref<engine::Sprite> DropIcon() const override { return dropIcon ? dropIcon : icon; }
  const engine::Ref<FixedRarity>& Rarity() const override { return rarity; }
  const engine::Ref<FixedSubrarity>& Subrarity() const override { return subrarity; }

  static void Describe(engine::Description<ExtendedItemAsset>& d) {
    d.template Base<ItemAsset>()
        .Needed("name", &ExtendedItemAsset::name)
        .NamesText()
        .Needed("icon", &ExtendedItemAsset::icon)
        .Field("dropIcon", &ExtendedItemAsset::dropIcon)
        .Needed("rarity", &ExtendedItemAsset::rarity)
        .Needed("subrarity", &ExtendedItemAsset::subrarity);
  }

 private:
  std::string name;
  engine::Ref<engine::Sprite> icon;
  // The icon without its painted background, for an item on the ground. Null if "icon" has no such
  // background.
  engine::Ref<engine::Sprite> dropIcon;
  engine::Ref<FixedRarity> rarity;
  engine::Ref<FixedSubrarity> subrarity;
};

}  // namespace game
