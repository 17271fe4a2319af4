#pragma once

#include "engine/object/Component.h"

namespace engine {

// Ignores taps on its object and all descendants for a moment after the object appears. Without it,
// a tap that was meant for something else could answer a question that the player hasn't read yet.
// Add it to questions that can open without an action of the player, and to buttons that would make
// the player lose something. Keys aren't ignored.
class TapGracePeriod : public Component {
 public:
  // Whether the object has been visible long enough for a tap to count.
  bool CanBeSeen() const;

  static void Describe(Description<TapGracePeriod>&) {}

 protected:
  void OnEnable() override;

 private:
  double seenAt = 0;  // taps count from this PointerRouter::SeenTime on
};

}  // namespace engine
