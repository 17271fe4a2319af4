#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class ItemAsset;

// An item that drops in addition to the usual loot, with its chance in percent.
struct Drop {
  engine::Ref<ItemAsset> itemBase;
  float chance = 0;

  void IncreaseChance(float factor) { chance *= factor; }
  // Null if the item doesn't drop this time.
  engine::Ref<ItemAsset> Roll() const;

  static void Describe(engine::Description<Drop>& d);
};

// Receives additional drops. A monster or a chest drops them itself; a spawner passes them on to
// its monsters.
class IHasDrop {
 public:
  virtual ~IHasDrop() = default;
  virtual void AddDrop(const std::vector<Drop>& drops) = 0;
};

}  // namespace game
