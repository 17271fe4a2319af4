#include "game/world/locations/KillZone.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"

namespace game {

ENGINE_CLASS(KillZone);

namespace {

// If the object belongs to a pickup of this type, gives the pickup back to its pool and returns
// true.
template <class Drop>
bool TryRemove(const engine::SceneObject& fallen) {
  auto* drop = fallen.GetInParents<Drop>();
  if (drop) drop->Object().SetActive(false);
  return drop != nullptr;
}

}  // namespace

void KillZone::OnTriggerEnter(engine::Collider& other) {
  engine::SceneObject& fallen = other.Object();
  if (TryRemove<ItemDropHolder>(fallen) || TryRemove<CurrencyWorld>(fallen)) return;
  // Nothing happens to other objects on the physics layer of loot.
  if (fallen.Layer() == static_cast<int>(PhysicalLayer::Drop)) return;
  if (auto* damageable = fallen.Get<Damageable>()) damageable->AbsoluteKill();
}

}  // namespace game
