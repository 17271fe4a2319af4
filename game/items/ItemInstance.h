#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/items/Item.h"
#include "game/items/ItemData.h"
#include "game/items/ItemTraits.h"

namespace game {

class ItemAsset;

// Base of the parts that are attached to an item: sockets for gems, a slot for a card, the
// membership in an equipment set.
class IItemComponent {
 public:
  virtual ~IItemComponent() = default;
};

// An item that is defined by an ItemAsset. Holds the amount and all other state that can change.
class ItemInstance : public Item, public IStackable {
 public:
  virtual const game::ItemAsset& ItemAsset() const = 0;

  int Amount() const override { return amount; }
  // An item that isn't stackable always has an amount of 1.
  void SetAmount(int value) override;
  bool CanStackWith(const Item& other) const override;

  const std::string& Name() const override;
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override;
  const engine::Ref<FixedRarity>& Rarity() const override;
  const engine::Ref<FixedSubrarity>& Subrarity() const override;
  engine::Ref<engine::Sprite> Icon() const override;
  int GetPrice(CurrencyType currency) const override;
  // Returns a copy without the random stats, to be shown before the item exists: for example, a
  // possible reward. Null if the item has no random stats.
  virtual std::shared_ptr<ItemInstance> GetPreview() const { return nullptr; }

  virtual std::unique_ptr<IItemData> GetData() const = 0;
  // Does nothing when the record belongs to another kind of item.
  virtual void SetData(const IItemData& data) = 0;
  std::string GetSerializedData() const { return ToJson(*GetData()); }

  template <class T>
  T& AddComponent(std::shared_ptr<T> component) {
    if (!components) components = std::make_shared<Components>();
    components->push_back(component);
    return *component;
  }
  template <class T>
  T* GetComponent() const {
    auto all = GetComponents<T>();
    return all.empty() ? nullptr : all.front();
  }
  template <class T>
  std::vector<T*> GetComponents() const {
    std::vector<T*> found;
    if (!components) return found;
    for (const auto& component : *components) {
      if (auto* fitting = dynamic_cast<T*>(component.get())) found.push_back(fitting);
    }
    return found;
  }

 protected:
  ItemInstance() = default;
  // The copy shares its components with the original, unless it calls DropComponents.
  ItemInstance(const ItemInstance& other) = default;
  // Lets a copy create its own components.
  void DropComponents() { components.reset(); }
  ObjectData GetObjectData() const override { return {"", GetSerializedData()}; }

 private:
  using Components = std::vector<std::shared_ptr<IItemComponent>>;

  int amount = 1;
  std::shared_ptr<Components> components;
};

// Base of the items of each kind. TItemBase is the class of their assets, TData the record in which
// they are saved.
template <class TItemBase, class TData>
class ItemInstanceOf : public ItemInstance {
 public:
  explicit ItemInstanceOf(const TItemBase& itemBase) : asset(&itemBase) {}

  const TItemBase& ItemAssetT() const { return *asset; }
  const game::ItemAsset& ItemAsset() const override { return *asset; }

  virtual TData GetDataT() const = 0;
  virtual void SetDataT(const TData& data) = 0;
  std::unique_ptr<IItemData> GetData() const override {
    return std::make_unique<TData>(GetDataT());
  }
  void SetData(const IItemData& data) override {
    if (auto* own = dynamic_cast<const TData*>(&data)) SetDataT(*own);
  }

  std::shared_ptr<Item> Clone() const override {
    using Own = typename TItemBase::Instance;
    return std::make_shared<Own>(static_cast<const Own&>(*this));
  }

 private:
  engine::Ref<const TItemBase> asset;
};

}  // namespace game
