#pragma once

namespace engine {
template <class T>
class Description;
}

namespace game {

// Two objects that belong together, such as two linked skills. Their order doesn't matter.
template <class T>
struct Pair {
  T firstObject{};
  T secondObject{};

  bool operator==(const Pair& other) const {
    return (firstObject == other.firstObject && secondObject == other.secondObject) ||
           (firstObject == other.secondObject && secondObject == other.firstObject);
  }

  static void Describe(engine::Description<Pair>& d) {
    d.Field("firstObject", &Pair::firstObject).Field("secondObject", &Pair::secondObject);
  }
};

}  // namespace game
