#include "game/items/kinds/QuestItem.h"

#include "engine/content/Describe.h"
#include "engine/picture/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"

namespace game {

ENGINE_CLASS(QuestItemBase);

QuestItemData::QuestItemData(const QuestItem& item)
    : ItemDataId(item), locked(item.Locked()), amount(item.Amount()) {}

const engine::ClassInfo& QuestItemData::Info() const { return engine::InfoOf<QuestItemData>(); }

void QuestItemData::Describe(engine::Description<QuestItemData>& d) {
  d.Base<ItemDataId>()
      .Field("locked", &QuestItemData::locked)
      .Field("amount", &QuestItemData::amount);
}

void QuestItemBase::Describe(engine::Description<QuestItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("stackable", &QuestItemBase::stackable)
      .Field("descriptionKey", &QuestItemBase::descriptionKey);
}

std::string QuestItemBase::GetDescription() const {
  return descriptionKey.empty() ? ItemAsset::GetDescription() : Localize(descriptionKey);
}

std::shared_ptr<QuestItem> QuestItemBase::GetItemInstanceT() const {
  return std::make_shared<QuestItem>(*this);
}

void QuestItem::SetDataT(const QuestItemData& data) {
  SetLocked(data.locked);
  SetAmount(data.amount);
}

}  // namespace game
