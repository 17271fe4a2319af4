#include "game/world/locations/KillZone.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Damageable.h"

namespace game {

ENGINE_CLASS(KillZone);

void KillZone::OnTriggerEnter(engine::Collider& other) {
  constexpr int spared[] = {2, 9, 17};
  if (std::ranges::find(spared, other.Object().Layer()) != std::end(spared)) return;
  if (auto* damageable = other.Object().Get<Damageable>()) damageable->AbsoluteKill();
}

}  // namespace game
