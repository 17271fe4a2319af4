/*
 * Describes the fields of the layer table for the content system and answers whether two layers
 * collide by searching its entries.
 */
#include "engine/physics/PhysicsLayers.h"

#include <algorithm>

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(PhysicsLayers);

void PhysicsLayers::Layer::Describe(Description<Layer>& description) {
  description.Field("layer", &Layer::layer)
      .Field("name", &Layer::name)
      .Field("meets", &Layer::meets);
}

void PhysicsLayers::Describe(Description<PhysicsLayers>& description) {
  description.Field("layers", &PhysicsLayers::layers);
}

bool PhysicsLayers::LayersCollide(int layerA, int layerB) const {
  bool described = false;
  for (const Layer& each : layers) {
    if (each.layer != layerA && each.layer != layerB) continue;
    described = true;
    int other = each.layer == layerA ? layerB : layerA;
    // Either entry may list the other, so both are searched. If layer 3 meets only 5, and 4 has no
    // entry, 3 and 4 don't collide.
    if (std::ranges::count(each.meets, other) > 0) return true;
  }
  return !described;
}

}  // namespace engine
