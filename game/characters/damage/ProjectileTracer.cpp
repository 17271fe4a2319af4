/*
 * Keeps a pooled trail on a moving object and lets it fade after that object is gone. SetTarget
 * starts it, Update copies the target's position each frame, and once the target is inactive,
 * Update counts down the delay and releases the tracer.
 */
#include "game/characters/damage/ProjectileTracer.h"

#include "engine/content/Describe.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/graphics/particles/TrailRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(ProjectileTracer);

void ProjectileTracer::Describe(engine::Description<ProjectileTracer>& d) {
  d.Field("particles", &ProjectileTracer::particles)
      .Field("trail", &ProjectileTracer::trail)
      .Field("disableDelay", &ProjectileTracer::disableDelay);
}

void ProjectileTracer::SetTarget(engine::SceneObject& followed) {
  target = &followed;
  disableTimer = disableDelay;
  Object().SetPosition(followed.Position());
  Object().SetActive(true);
  if (trail) {
    // Cleared only after the move, or the trail could stretch from its last place to the new
    // target.
    trail->Clear();
    trail->SetEnabled(true);
  }
  if (particles) {
    particles->Clear();
    particles->Play();
  }
}

void ProjectileTracer::Update() {
  if (Released()) return;
  // A projectile isn't destroyed but returned to its pool. Stop following it, because it may soon
  // start somewhere else.
  if (target && !target->IsActive()) target = nullptr;
  // While there is a target, the timer isn't touched, so the whole disableDelay is left when the
  // target goes.
  if (target) return Object().SetPosition(target->Position());
  if (disableTimer < 0) return Release();
  disableTimer -= Time().Delta();
}

void ProjectileTracer::OnPoolEnd() {
  target = nullptr;
  if (trail) trail->SetEnabled(false);
  if (particles) particles->Stop();
}

}  // namespace game
