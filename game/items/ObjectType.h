#pragma once

#include <typeinfo>

#include "engine/content/Asset.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

// Stands in content for a class of items or of their assets, or for something that several kinds
// of items are: {"$class": "GemBaseType"}. Each kind declares those that it needs.
class ObjectType : public engine::Asset {
 public:
  virtual const std::type_info& Type() const = 0;
  // Whether the item or its asset is one of these, or of a kind derived from them.
  virtual bool Includes(const Item& item) const = 0;
};

template <class T>
class ObjectTypeOf : public ObjectType {
 public:
  const std::type_info& Type() const override { return typeid(T); }
  bool Includes(const Item& item) const override {
    auto* instance = dynamic_cast<const ItemInstance*>(&item);
    return dynamic_cast<const T*>(&item) ||
           (instance && dynamic_cast<const T*>(&instance->ItemAsset()));
  }

  static void Describe(engine::Description<ObjectTypeOf>&) {}
};

}  // namespace game
