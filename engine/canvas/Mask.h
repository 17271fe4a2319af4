#pragma once

#include "engine/object/Component.h"

namespace engine {

// Cuts off whatever on its object and below lies outside its rectangle, for the eye and for
// fingers. Masks nest.
class Mask : public Component {
 public:
  static void Describe(Description<Mask>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
