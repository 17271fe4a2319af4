#pragma once

#include <memory>

#include "engine/content/Asset.h"

namespace game {

class Item;
struct ObjectData;

// Knows the items that older games made. Nobody else needs to: what it reads is an item like any
// other.
class OlderItems : public engine::Asset {
 public:
  // Null for a record that isn't from an older game, or can't be read.
  virtual std::shared_ptr<Item> TryRead(const ObjectData& record) const = 0;

  static void Describe(engine::Description<OlderItems>&) {}
};

}  // namespace game
