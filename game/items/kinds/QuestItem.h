#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

class QuestItem;

// Defines an item that a quest gives or asks for. It is always bound to the hero, and can't be
// sold.
class QuestItemBase : public ExtendedItemAsset<QuestItem, LockableStackData> {
 public:
  bool Stackable() const override { return stackable; }
  std::string GetDescription() const override;

  std::shared_ptr<QuestItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<QuestItemBase>& d);

 private:
  bool stackable = false;
  // The localization key of a description that several items share. Empty when the item has its own
  // description.
  std::string descriptionKey;
};

class QuestItem : public ItemInstanceOf<QuestItemBase, LockableStackData> {
 public:
  explicit QuestItem(const QuestItemBase& itemBase) : ItemInstanceOf(itemBase) { SetBound(true); }

  LockableStackData GetDataT() const override { return LockableStackData(*this); }
  void SetDataT(const LockableStackData& data) override;
};

}  // namespace game
