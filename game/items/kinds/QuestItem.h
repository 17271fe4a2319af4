#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

class QuestItem;

// Defines something that a quest gives or asks for. It belongs to the character, and nobody buys
// it.
class QuestItemBase : public ExtendedItemAsset<QuestItem, LockableStackData> {
 public:
  bool Stackable() const override { return stackable; }
  std::string GetDescription() const override;

  std::shared_ptr<QuestItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<QuestItemBase>& d);

 private:
  bool stackable = false;
  // Of a text that several share; none for one of its own.
  std::string descriptionKey;
};

class QuestItem : public ItemInstanceOf<QuestItemBase, LockableStackData> {
 public:
  explicit QuestItem(const QuestItemBase& itemBase) : ItemInstanceOf(itemBase) { SetBound(true); }

  LockableStackData GetDataT() const override { return LockableStackData(*this); }
  void SetDataT(const LockableStackData& data) override;
};

}  // namespace game
