#pragma once

#include "engine/content/Asset.h"

namespace engine {

// The friction and bounce of a surface. When two surfaces touch, the friction is the geometric mean
// of both, and the bounce is the larger one.
class PhysicsMaterial : public Asset {
 public:
  float friction = 0.4f;
  float bounce = 0;

  static void Describe(Description<PhysicsMaterial>& description);
};

}  // namespace engine
