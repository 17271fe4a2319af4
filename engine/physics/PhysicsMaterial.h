#pragma once

#include "engine/content/Asset.h"

namespace engine {

// How a surface rubs and bounces. Of two that touch, the friction is their geometric mean and the
// bounce the larger one.
class PhysicsMaterial : public Asset {
 public:
  float friction = 0.4f;
  float bounce = 0;

  static void Describe(Description<PhysicsMaterial>& description);
};

}  // namespace engine
