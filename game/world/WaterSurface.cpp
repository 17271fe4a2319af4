/*
 * Turns contacts with the water's triggers into two independent effects: a splash at the place of
 * entry, and a surface point that is knocked away and swings back.
 */
#include "game/world/WaterSurface.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(WaterSplashZone);
ENGINE_CLASS(WaterBone);

void WaterSplashZone::Describe(engine::Description<WaterSplashZone>& d) {
  d.Field("splashes", &WaterSplashZone::splashes).Field("offsetY", &WaterSplashZone::offsetY);
}

void WaterSplashZone::Start() {
  // Give the splashes a scale of 1 in the world. Otherwise they would be stretched like their
  // parent, the water.
  for (const auto& splash : splashes) {
    // The local scale equals the scale in the world only while there is no parent, so the splash
    // is detached before it is set.
    splash->SetParent(nullptr);
    splash->SetLocalScale({1, 1});
    splash->SetParent(&Object());
  }
}

void WaterSplashZone::OnTriggerEnter(engine::Collider& other) {
  if (splashes.empty()) return;
  engine::SceneObject& splash = *splashes[next];
  next = (next + 1) % splashes.size();
  // A splash may still be active from its last turn. Switching it off first makes its animation
  // start again.
  splash.SetActive(false);
  splash.SetPosition({other.Object().Position().x, Object().Position().y + offsetY});
  splash.SetActive(true);
}

void WaterBone::Describe(engine::Description<WaterBone>& d) {
  d.Needed("collider", &WaterBone::collider)
      .Needed("body", &WaterBone::body)
      .Field("touchVelocity", &WaterBone::touchVelocity)
      .Field("spring", &WaterBone::spring);
}

void WaterBone::Start() { home = Object().Position(); }

void WaterBone::FixedStep() {
  // The pull grows with the distance: 2 units away, with a spring of 60 and a step of 0.02 s, the
  // impulse is 2.4.
  body->AddImpulse((home - Object().Position()) * spring * engine::Clock::StepDelta());
}

void WaterBone::Push(const engine::Collider& other, engine::Vector2 velocity) {
  bool above = other.Bounds().Center().y > collider->Bounds().Center().y;
  if (above && other.Body() && other.Body()->Velocity().Length() > 0) body->SetVelocity(velocity);
}

}  // namespace game
