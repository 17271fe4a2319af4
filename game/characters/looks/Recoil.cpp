/*
 * Turns a blow into a short halt of the animation and a throw that fades out. OnDamageTaken only
 * sets the amounts and timers; LateUpdate moves the figure and changes the pace. Time lost in a
 * halt is kept in behind and regained at catchUpPace. An attacker close by gets the same halt
 * through its own Recoil, but isn't thrown.
 */
#include "game/characters/looks/Recoil.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(Recoil);

namespace {

constexpr float catchUpPace = 2;
constexpr float mostBehind = 0.15f;  // seconds: a figure in a heap of blows doesn't stand still

float Between(engine::Vector2 range, float share) { return std::lerp(range.x, range.y, share); }

}  // namespace

void Recoil::Awake() {
  animator = Object().Get<engine::Animator>();
  home = Object().LocalPosition();
  RequireInParents<Character>(*this).Stats().health.DamageTakenEvent.Add(this, &Recoil::OnDamageTaken);
}

void Recoil::Halt(float seconds) {
  // Halted and owed time share one limit. With behind at 0.12, a blow that asks for 0.1 seconds
  // gets 0.03. If nothing is left, a halt that is already running keeps its time.
  haltLeft = std::max(haltLeft, std::min(seconds, mostBehind - behind));
  if (haltLeft > 0) SetPace(0);
}

void Recoil::Shift(engine::Vector2 by) {
  home += by;
  Object().SetLocalPosition(Object().LocalPosition() + by);
}

void Recoil::SetPace(float pace) {
  if (animator) animator->speed = pace;
}

void Recoil::OnDamageTaken(const HitResult& hit) {
  if (hit.lingering) return;
  const float weight = hit.Weight();
  const engine::Vector2 here = Object().Position();
  // Without an attacker, both positions are equal, and the figure is thrown to the right.
  const float from = hit.attacker ? hit.attacker->Object().Position().x : here.x;
  const float facing = Object().WorldTransform().x.x < 0 ? -1.0f : 1.0f;
  thrown = Between(distance, weight) * (from > here.x ? -1.0f : 1.0f) * facing;
  // With the default ranges, a weight of 0.5 gives 0.2 seconds and a distance of 6.5. A new blow
  // restarts the return from the full distance.
  returnsIn = returnLeft = Between(duration, weight);

  auto busyWith = [this](const std::string& state) { return animator->IsIn(state); };
  if (animator && std::ranges::any_of(interrupts, busyWith)) animator->Play(hurt);
  Halt(Between(halt, weight));
  if (!hit.FromCloseBy()) return;
  if (auto* other = hit.attacker->Object().GetInChildren<Recoil>()) {
    other->Halt(Between(halt, weight));
  }
}

void Recoil::LateUpdate() {
  const float delta = Time().Delta();
  if (haltLeft > 0) {
    haltLeft -= delta;
    // The whole frame counts, even if the halt ends within it, because the animator stood still
    // until now.
    behind += delta;
    if (haltLeft <= 0) SetPace(catchUpPace);
  } else if (behind > 0) {
    behind -= delta * (catchUpPace - 1);
    if (behind <= 0) SetPace(1);
  }
  if (returnLeft <= 0) return;
  // The return waits for the end of the halt, so the figure stays at the full distance until then.
  // After that, the square brings it back quickly at first and gently at the end: at half the
  // time, a quarter of the distance is left.
  if (haltLeft <= 0) returnLeft = std::max(returnLeft - delta, 0.0f);
  const float share = returnLeft / returnsIn;
  Object().SetLocalPosition(home + engine::Vector2{thrown * share * share, 0});
}

void Recoil::OnDisable() {
  returnLeft = haltLeft = behind = 0;
  // With its timers at zero, LateUpdate would restore neither the pace nor the position, so a
  // figure disabled during a halt would stay frozen.
  SetPace(1);
  Object().SetLocalPosition(home);
}

void Recoil::Describe(engine::Description<Recoil>& d) {
  d.Field("distance", &Recoil::distance)
      .Field("duration", &Recoil::duration)
      .Field("halt", &Recoil::halt)
      .Field("hurt", &Recoil::hurt)
      .Field("interrupts", &Recoil::interrupts);
}

}  // namespace game
