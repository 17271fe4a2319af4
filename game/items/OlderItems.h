#pragma once

#include <memory>

#include "engine/content/Asset.h"

namespace game {

class Item;
struct ObjectData;

// Reads items that older versions of the game have saved. The result is used like any other Item,
// so no other code needs to know the old formats.
class OlderItems : public engine::Asset {
 public:
  // Null when the record isn't from an older version or can't be read.
  virtual std::shared_ptr<Item> TryRead(const ObjectData& record) const = 0;

  static void Describe(engine::Description<OlderItems>&) {}
};

}  // namespace game
