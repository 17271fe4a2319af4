#include "game/world/locations/KillZone.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Damageable.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"

namespace game {

ENGINE_CLASS(KillZone);

namespace {

// Whether it was one. Its pool has it back then.
template <class Drop>
bool TryRemove(const engine::SceneObject& fallen) {
  auto* drop = fallen.GetInParents<Drop>();
  if (drop) drop->Object().SetActive(false);
  return drop != nullptr;
}

}  // namespace

void KillZone::OnTriggerEnter(engine::Collider& other) {
  constexpr int spared[] = {2, 9, 17};
  engine::SceneObject& fallen = other.Object();
  if (TryRemove<ItemDropHolder>(fallen) || TryRemove<CurrencyWorld>(fallen)) return;
  if (std::ranges::find(spared, fallen.Layer()) != std::end(spared)) return;
  if (auto* damageable = fallen.Get<Damageable>()) damageable->AbsoluteKill();
}

}  // namespace game
