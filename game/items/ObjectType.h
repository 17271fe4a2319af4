#pragma once

#include <typeinfo>

#include "engine/content/Asset.h"
#include "game/items/Item.h"

namespace game {

// Stands in content for a class of items or of their assets, or for something that several kinds
// of items are: {"$class": "GemItemType"}. Each kind declares those that it needs.
class ObjectType : public engine::Asset {
 public:
  virtual const std::type_info& Type() const = 0;
  // Whether the item is one of these, or of a kind derived from them.
  virtual bool Includes(const Item& item) const = 0;
};

template <class T>
class ObjectTypeOf : public ObjectType {
 public:
  const std::type_info& Type() const override { return typeid(T); }
  bool Includes(const Item& item) const override { return dynamic_cast<const T*>(&item); }

  static void Describe(engine::Description<ObjectTypeOf>&) {}
};

}  // namespace game
