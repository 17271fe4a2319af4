#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace engine {

// Sets which of the 32 physics layers collide, or notice each other's triggers. Two layers do if
// one of them lists the other in "meets". Layers that aren't described here collide with one
// another.
class PhysicsLayers : public Asset {
 public:
  struct Layer {
    int layer = 0;
    std::string name;  // only for people who read the file
    std::vector<int> meets;

    static void Describe(Description<Layer>& description);
  };
  std::vector<Layer> layers;

  bool LayersCollide(int layerA, int layerB) const;

  static void Describe(Description<PhysicsLayers>& description);
};

}  // namespace engine
