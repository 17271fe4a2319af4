/*
 * Shows a wave at a point and passes the colliders it touches to a callback during the first 0.3
 * s; after 2 s the wave is switched off.
 */
#include "game/skills/objects/HealWave.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(HealWave);

void HealWave::Describe(engine::Description<HealWave>& d) {
  d.Needed("collider", &HealWave::collider).Field("spawnEvent", &HealWave::spawnEvent);
}

void HealWave::Spawn(engine::Vector2 position, std::function<void(engine::Collider&)> onTouch) {
  constexpr float touchesFor = 0.3f, showsFor = 2;
  onCollided = std::move(onTouch);
  Object().SetPosition(position);
  Object().SetActive(true);
  // Enabled only after onCollided is set, so that no touch goes to the callback of an earlier
  // wave.
  collider->SetEnabled(true);
  WaitFor(*this, touchesFor, [this] { collider->SetEnabled(false); });
  DisableAfter(*this, showsFor);
  spawnEvent();
}

void HealWave::OnTriggerEnter(engine::Collider& other) {
  if (collider->Enabled() && onCollided) onCollided(other);
}

}  // namespace game
