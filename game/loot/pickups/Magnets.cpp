/*
 * Pulls loose objects towards the owner of a magnet. When something enters the trigger,
 * MoneyMagnet gives it the owner as its target. Magnetizable then waits and moves a little in each
 * physics step, until Reset clears the target.
 */
#include "game/loot/pickups/Magnets.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Magnetizable);
ENGINE_CLASS(MoneyMagnet);

void Magnetizable::Describe(engine::Description<Magnetizable>& d) {
  d.Needed("rb", &Magnetizable::rb);
}

void Magnetizable::MagnetizeTo(engine::SceneObject& newTarget) {
  target = &newTarget;
  // Different speeds spread out objects that were caught together. A second call changes target
  // and speed but doesn't restart the wait.
  moveSpeed = static_cast<float>(engine::SharedRandom().Range(240, 360));
}

// Leaves the body kinematic, so whoever reuses the object must make it dynamic again, as
// CurrencyWorld::Initialize does.
void Magnetizable::Reset() {
  target = nullptr;
  moveSpeed = 0;
  timer = 0;
}

void Magnetizable::FixedStep() {
  constexpr float delay = 1;
  if (!target) return;
  timer += engine::Clock::StepDelta();
  if (timer <= delay) return;
  // Make the body kinematic, so that the object can fly through walls and floors to its target.
  rb->SetKind(engine::BodyKind::Kinematic);
  rb->MoveTo(engine::MoveTowards(Object().Position(), target->Position(),
                                 moveSpeed * engine::Clock::StepDelta()));
}

void MoneyMagnet::Describe(engine::Description<MoneyMagnet>& d) {
  d.Needed("owner", &MoneyMagnet::owner);
}

void MoneyMagnet::OnTriggerEnter(engine::Collider& other) {
  if (auto* caught = other.Object().Get<IMagnetizable>()) caught->MagnetizeTo(*owner);
}

}  // namespace game
