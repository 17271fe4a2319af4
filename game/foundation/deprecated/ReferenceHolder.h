#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Refers to another object, so that code which has this object finds the other one. For example, a
// shield's object refers to the character that it protects.
template <class T>
class ReferenceHolder : public engine::Component {
 public:
  T* Target() const { return _object.Get(); }

  static void Describe(engine::Description<ReferenceHolder>& d) {
    d.Field("_object", &ReferenceHolder::_object);
  }

 private:
  engine::Ref<T> _object;
};

}  // namespace game
