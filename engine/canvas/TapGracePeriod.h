#pragma once

#include "engine/object/Component.h"

namespace engine {

// Takes no finger in its first moment: nobody can have read yet what he would answer there. For
// questions, which may come by themselves, and what loses something. Keys press it at once.
class TapGracePeriod : public Component {
 public:
  bool CanBeSeen() const;

  static void Describe(Description<TapGracePeriod>&) {}

 protected:
  void OnEnable() override;

 private:
  double seenAt = 0;  // by PointerRouter::SeenTime
};

}  // namespace engine
