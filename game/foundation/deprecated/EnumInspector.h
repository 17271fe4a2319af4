#pragma once

#include "engine/object/Component.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// A component that only holds one value of an enum, which is set in the JSON.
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
