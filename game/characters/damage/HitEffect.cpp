/*
 * Plays a visual effect for a limited time and then gives it back to its pool. ShowHit fetches the
 * object and starts it with Spawn, after which Update counts the time.
 */
#include "game/characters/damage/HitEffect.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(HitEffect);

void HitEffect::Describe(engine::Description<HitEffect>& d) {
  d.Field("lifeTime", &HitEffect::lifeTime).Field("spawnEvent", &HitEffect::spawnEvent);
}

void HitEffect::Spawn(engine::Vector2 position) {
  Object().SetPosition(position);
  // A reused object still has the time of its last run, and would otherwise end too early.
  timer = 0;
  Object().SetActive(true);
  spawnEvent();
}

void HitEffect::Update() {
  timer += Time().Delta();
  if (timer >= lifeTime) Release();
}

void HitEffect::OnPoolEnd() { Object().SetActive(false); }

void ShowHit(engine::Ref<engine::Template> hitEffect, engine::Vector2 position) {
  if (!hitEffect) return;
  // Each kind of object comes from its own pool. Without a HitEffect, nothing here ends the
  // effect, so the object has to do that itself.
  if (hitEffect->Has<HitEffect>()) {
    PoolerV3::GetObject(engine::TemplateOf<HitEffect>(hitEffect)).Spawn(position);
  } else {
    Pooler::Instance()->GetObject(hitEffect).SetPosition(position);
  }
}

}  // namespace game
