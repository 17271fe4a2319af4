#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Points at an object elsewhere, so that it can be found from here: the fighter that a shield
// belongs to.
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
