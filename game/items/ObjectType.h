#pragma once

#include <typeinfo>

#include "engine/content/Asset.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

// Lets content files (JSON) name a C++ class in order to select items: {"$class": "GemBaseType"}.
// This can be a class of items, a class of assets, or an interface that several kinds of items
// implement. The source file of each kind of item declares the types that the JSON needs.
class ObjectType : public engine::Asset {
 public:
  virtual const std::type_info& Type() const = 0;
  // True when the item or its asset is of this class or of a subclass.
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
