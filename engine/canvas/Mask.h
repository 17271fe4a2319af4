#pragma once

#include "engine/object/Component.h"

namespace engine {

// Clips its object and all descendants to its rectangle. Fingers don't touch the hidden parts
// either. Masks can be nested.
class Mask : public Component {
 public:
  static void Describe(Description<Mask>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
