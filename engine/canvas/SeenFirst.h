#pragma once

#include "engine/object/Component.h"

namespace engine {

// Takes no finger in its first moment: nobody can have read yet what he would answer there. For
// questions, which may come by themselves, and what loses something. Keys press it at once.
class SeenFirst : public Component {
 public:
  bool CanBeSeen() const;

  static void Describe(Description<SeenFirst>&) {}

 protected:
  void OnEnable() override;

 private:
  double seenAt = 0;  // by Pointers::SeenTime
};

}  // namespace engine
