#include "game/characters/looks/Recoil.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/animation/Animator.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(Recoil);

void Recoil::Wake() {
  animator = Object().Get<engine::Animator>();
  home = Object().LocalPosition();
  auto* character = Object().GetInParents<Character>();
  character->Stats().health.DamageTakenEvent.Add(this, &Recoil::OnDamageTaken);
}

void Recoil::OnDamageTaken(const HitResult& hit) {
  secondsLeft = duration;
  engine::Vector2 here = Object().Position();
  float from = hit.attacker ? hit.attacker->Object().Position().x : here.x;
  float facing = Object().WorldPlacement().x.x < 0 ? -1.0f : 1.0f;
  side = (from > here.x ? -1.0f : 1.0f) * facing;
  auto busyWith = [this](const std::string& state) { return animator->IsIn(state); };
  if (animator && std::ranges::any_of(interrupts, busyWith)) animator->Play(hurt);
}

void Recoil::LateUpdate() {
  if (secondsLeft <= 0) return;
  secondsLeft = std::max(secondsLeft - Time().Delta(), 0.0f);
  float share = secondsLeft / duration;
  Object().SetLocalPosition(home + engine::Vector2{side * distance * share * share, 0});
}

void Recoil::OnDisable() {
  secondsLeft = 0;
  Object().SetLocalPosition(home);
}

void Recoil::Describe(engine::Description<Recoil>& d) {
  d.Field("distance", &Recoil::distance)
      .Field("duration", &Recoil::duration)
      .Field("hurt", &Recoil::hurt)
      .Field("interrupts", &Recoil::interrupts);
}

}  // namespace game
