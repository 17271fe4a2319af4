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

// Defines an item. Saved items name it by its id, which therefore never changes and is never used
// again for another one.
class ItemAsset : public DataAssetWithId, public IItemTranslatable, public IItemInspectable {
 public:
  // By which older games knew it; empty for what is younger.
  const std::string& OlderId() const { return olderId; }
  // The key of its name. With "Description" behind it, that of its description.
  virtual const std::string& Name() const = 0;
  virtual engine::Ref<engine::Sprite> Icon() const = 0;
  // As it lies on the ground.
  virtual engine::Ref<engine::Sprite> DropIcon() const { return Icon(); }
  virtual const engine::Ref<FixedRarity>& Rarity() const = 0;
  virtual const engine::Ref<FixedSubrarity>& Subrarity() const = 0;
  bool IsUnique() const;
  bool IsCursed() const;
  virtual bool Stackable() const = 0;

  virtual std::string GetDescription() const;
  // Of one piece.
  virtual int GetPrice(CurrencyType) const { return 0; }
  virtual std::string GetLocalizedItemType() const;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  // One of these, as new.
  virtual std::shared_ptr<ItemInstance> GetItemInstance() const = 0;
  // One as the record tells; none when the record is that of another kind of item.
  virtual std::shared_ptr<ItemInstance> GetItemInstance(const IItemData& data) const = 0;
  // An empty record of the kind that its items use.
  virtual std::unique_ptr<IItemData> RequiredData() const = 0;

  static void Describe(engine::Description<ItemAsset>& d);

 protected:
  static std::string LocalizeType(const std::string& key);

 private:
  std::string olderId;
};

// TInstance is the class of the items that it defines, TData their record.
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

// Base of the assets of each kind, with what all of them have.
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
        .Needed("icon", &ExtendedItemAsset::icon)
        .Field("dropIcon", &ExtendedItemAsset::dropIcon)
        .Needed("rarity", &ExtendedItemAsset::rarity)
        .Needed("subrarity", &ExtendedItemAsset::subrarity);
  }

 private:
  std::string name;
  engine::Ref<engine::Sprite> icon;
  // For icons with painted surroundings.
  engine::Ref<engine::Sprite> dropIcon;
  engine::Ref<FixedRarity> rarity;
  engine::Ref<FixedSubrarity> subrarity;
};

}  // namespace game
