#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class ItemAsset;

// One more thing that something may leave behind, with a chance of its own, in per cent.
struct Drop {
  engine::Ref<ItemAsset> itemBase;
  float chance = 0;

  void IncreaseChance(float factor) { chance *= factor; }
  // None when it isn't there this time.
  engine::Ref<ItemAsset> Roll() const;

  static void Describe(engine::Description<Drop>& d);
};

// What hands further drops on, or leaves them itself.
class IHasDrop {
 public:
  virtual ~IHasDrop() = default;
  virtual void AddDrop(const std::vector<Drop>& drops) = 0;
};

}  // namespace game
