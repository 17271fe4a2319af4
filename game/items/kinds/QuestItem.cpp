/*
 * Defines how quest items are described, created and loaded. The asset makes the instances, and
 * the constructor of QuestItem binds each one to the hero.
 */
#include "game/items/kinds/QuestItem.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"

namespace game {

ENGINE_CLASS(QuestItemBase);

void QuestItemBase::Describe(engine::Description<QuestItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("stackable", &QuestItemBase::stackable)
      .Field("descriptionKey", &QuestItemBase::descriptionKey)
      .NamesText();
}

std::string QuestItemBase::GetDescription() const {
  return descriptionKey.empty() ? ItemAsset::GetDescription() : Localize(descriptionKey);
}

std::shared_ptr<QuestItem> QuestItemBase::GetItemInstanceT() const {
  return std::make_shared<QuestItem>(*this);
}

// Restores no bound state, because the data isn't asked for one: the binding set by the
// constructor stays in force.
void QuestItem::SetDataT(const LockableStackData& data) {
  SetLocked(data.locked);
  SetAmount(data.amount);
}

}  // namespace game
