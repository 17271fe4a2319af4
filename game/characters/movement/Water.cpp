/*
 * Keeps a count of the water areas around an object, one up on entering and one down on leaving,
 * and reports only the change between dry and wet.
 */
#include "game/characters/movement/Water.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"

namespace game {

ENGINE_CLASS(Water);
ENGINE_CLASS(Waterable);

void Water::OnTriggerEnter(engine::Collider& other) {
  for (auto* wet : other.Object().GetAll<IWaterable>()) wet->AddWaterCount();
}

void Water::OnTriggerExit(engine::Collider& other) {
  for (auto* wet : other.Object().GetAll<IWaterable>()) wet->RemoveWaterCount();
}

void Waterable::Count(int change) {
  waterCount += change;
  // Counts of 0, 1, 2, 1, 0 raise the event twice, at the first step and the last.
  if (inWater == (waterCount > 0)) return;
  inWater = waterCount > 0;
  Changed(inWater);
}

}  // namespace game
