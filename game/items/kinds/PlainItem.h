#pragma once

#include "game/items/ItemData.h"
#include "game/items/ItemInstance.h"

namespace game {

// Whether a save file remembers that the item is bound to a hero.
enum class SavesBound { No, Yes };

// Base of items that save nothing but their amount, and whether they are locked or bound.
template <class TItemBase, SavesBound savesBound = SavesBound::Yes>
class PlainItem : public ItemInstanceOf<TItemBase, DefaultStackableData> {
 public:
  using ItemInstanceOf<TItemBase, DefaultStackableData>::ItemInstanceOf;

  DefaultStackableData GetDataT() const override {
    DefaultStackableData data(*this);
    if (savesBound == SavesBound::No) data.b = 0;
    return data;
  }
  void SetDataT(const DefaultStackableData& data) override {
    this->SetAmount(data.amount);
    this->SetLocked(data.locked);
    if (savesBound == SavesBound::Yes) this->SetBound(data.Bound());
  }
};

}  // namespace game
