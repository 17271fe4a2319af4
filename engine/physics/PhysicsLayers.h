#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"

namespace engine {

// Which of the 32 layers take notice of each other: two do when one of them lists the other, and
// those that aren't described here meet all that aren't either.
class PhysicsLayers : public Asset {
 public:
  struct Layer {
    int layer = 0;
    std::string name;  // for who reads it
    std::vector<int> meets;

    static void Describe(Description<Layer>& description);
  };
  std::vector<Layer> layers;

  bool LayersCollide(int layerA, int layerB) const;

  static void Describe(Description<PhysicsLayers>& description);
};

}  // namespace engine
