#pragma once

#include "game/items/ItemData.h"
#include "game/items/ItemInstance.h"

namespace game {

// Whether an item is still bound to its character after the game was closed.
enum class SavesBound { No, Yes };

// Base of items on which nothing changes but how many there are.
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
