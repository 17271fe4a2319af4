#pragma once

#include "engine/object/Component.h"

namespace engine {

// Ignores taps on its object and all below for a moment after it appears: the player can't have
// read yet what they would answer. For questions that may open by themselves, and for buttons that
// lose something. Keys work at once.
class TapGracePeriod : public Component {
 public:
  // Whether it has been visible long enough for a tap to count.
  bool CanBeSeen() const;

  static void Describe(Description<TapGracePeriod>&) {}

 protected:
  void OnEnable() override;

 private:
  double seenAt = 0;  // when that moment is over, by PointerRouter::SeenTime
};

}  // namespace engine
