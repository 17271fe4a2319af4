#pragma once

#include "engine/object/Component.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Marks an object with a value that content chooses.
template <class E>
class EnumInspector : public engine::Component {
 public:
  E Value() const { return value; }

  static void Describe(engine::Description<EnumInspector>& d) {
    d.Field("value", &EnumInspector::value);
  }

 private:
  E value{};
};

}  // namespace game
