/*
 * Lets a pooled spark fly under physics until it lands, then holds it there for despawnDelay.
 * callback doubles as the state: it is set while the spark flies and empty once it has landed.
 * secondsLeft first limits the flight to 10 s and then counts the time after the landing; Update
 * releases the spark when it runs out.
 */
#include "game/skills/objects/FlyingSpark.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(FlyingSpark);

void FlyingSpark::Describe(engine::Description<FlyingSpark>& d) {
  d.Needed("body", &FlyingSpark::body)
      .Field("despawnDelay", &FlyingSpark::despawnDelay)
      .Field("startEvent", &FlyingSpark::startEvent)
      .Field("endEvent", &FlyingSpark::endEvent);
}

FlyingSpark& FlyingSpark::SetPosition(engine::Vector2 position) {
  Object().SetPosition(position);
  return *this;
}

void FlyingSpark::Initialize(engine::Vector2 velocity,
                             std::function<void(engine::Vector2)> onLanding) {
  constexpr float longestFlight = 10;
  callback = std::move(onLanding);
  secondsLeft = longestFlight;
  // An earlier landing may have left the body static, and a static body wouldn't fly.
  body->SetKind(engine::BodyKind::Dynamic);
  Object().SetActive(true);
  body->SetVelocity(velocity);
  startEvent();
}

void FlyingSpark::OnContactBegin(const engine::Contact& contact) {
  if (!callback || !contact.enabled || !IsGround(contact.other.Object())) return;
  // exchange empties callback before the call, so further contacts return early and the landing
  // counts once.
  std::exchange(callback, {})(Object().Position());
  body->SetVelocity({});
  body->SetKind(engine::BodyKind::Static);
  secondsLeft = despawnDelay;
  endEvent();
}

void FlyingSpark::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) Release();
}

void FlyingSpark::OnPoolEnd() {
  callback = {};
  Object().SetActive(false);
}

}  // namespace game
