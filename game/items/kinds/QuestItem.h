#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

class QuestItem;

struct QuestItemData : ItemDataId {
  bool locked = false;
  int amount = 0;

  QuestItemData() = default;
  explicit QuestItemData(const QuestItem& item);
  const engine::ClassInfo& Info() const override;
  static void Describe(engine::Description<QuestItemData>& d);
};

// Defines something that a quest gives or asks for. It belongs to the character, and nobody buys
// it.
class QuestItemBase : public ExtendedItemAsset<QuestItem, QuestItemData> {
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

class QuestItem : public ItemInstanceOf<QuestItemBase, QuestItemData> {
 public:
  explicit QuestItem(const QuestItemBase& itemBase) : ItemInstanceOf(itemBase) { SetBound(true); }

  QuestItemData GetDataT() const override { return QuestItemData(*this); }
  void SetDataT(const QuestItemData& data) override;
};

}  // namespace game
