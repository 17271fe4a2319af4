/*
 * Every hit that isn't indirect starts a push and a freeze in OnDamageTaken, and LateUpdate plays
 * both out frame by frame. While haltLeft runs, the animator stands still and the missed time
 * collects in behind. Then the animator runs at catchUpPace until behind is used up. LateUpdate
 * computes the sprite's position from home, so a lasting move has to go through Shift.
 */
#include "game/characters/looks/HitStop.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(HitStop);

namespace {

constexpr float catchUpPace = 2;
// An animation never falls behind by more than this many seconds. Without the limit, a figure that
// is hit again and again would stand still.
constexpr float maxBehind = 0.15f;

float Between(engine::Vector2 range, float share) { return std::lerp(range.x, range.y, share); }

}  // namespace

void HitStop::Awake() {
  animator = Object().Get<engine::Animator>();
  home = Object().LocalPosition();
  RequireInParents<Character>(*this).Stats().health.DamageTakenEvent.Add(this,
                                                                         &HitStop::OnDamageTaken);
}

void HitStop::Halt(float seconds) {
  // Freezes don't add up: the longer one counts, within what maxBehind leaves. If behind is 0.1, a
  // request for 0.1 seconds gives only 0.05.
  haltLeft = std::max(haltLeft, std::min(seconds, maxBehind - behind));
  if (haltLeft > 0) SetPace(0);
}

void HitStop::Shift(engine::Vector2 by) {
  // Without the new home, LateUpdate would undo the shift during a push. Without the new position,
  // the shift wouldn't show while no push is running.
  home += by;
  Object().SetLocalPosition(Object().LocalPosition() + by);
}

void HitStop::SetPace(float pace) {
  if (animator) animator->speed = pace;
}

void HitStop::OnDamageTaken(const HitResult& hit) {
  if (hit.isIndirect) return;
  const float weight = hit.Weight();
  const engine::Vector2 here = Object().Position();
  const float from = hit.attacker ? hit.attacker->Object().Position().x : here.x;
  const float facing = Object().WorldTransform().x.x < 0 ? -1.0f : 1.0f;
  // An attacker on the right gives -1, so the push goes left. In a mirrored parent, left is
  // positive, so facing turns the sign around again.
  push = Between(distance, weight) * (from > here.x ? -1.0f : 1.0f) * facing;
  returnsIn = returnLeft = Between(duration, weight);

  auto busyWith = [this](const std::string& state) { return animator->IsIn(state); };
  if (animator && std::ranges::any_of(interrupts, busyWith)) animator->Play(hurt);
  Halt(Between(halt, weight));
  if (!hit.FromCloseBy()) return;
  if (auto* other = hit.attacker->Object().GetInChildren<HitStop>()) {
    other->Halt(Between(halt, weight));
  }
}

void HitStop::LateUpdate() {
  const float delta = Time().Delta();
  if (haltLeft > 0) {
    haltLeft -= delta;
    behind += delta;
    if (haltLeft <= 0) SetPace(catchUpPace);
  } else if (behind > 0) {
    // At double pace, the animation gains only one extra second per second, so a delay of 0.1
    // seconds takes 0.1 seconds to catch up.
    behind -= delta * (catchUpPace - 1);
    if (behind <= 0) SetPace(1);
  }
  if (returnLeft <= 0) return;
  if (haltLeft <= 0) returnLeft = std::max(returnLeft - delta, 0.0f);
  const float share = returnLeft / returnsIn;
  Object().SetLocalPosition(home + engine::Vector2{push * share * share, 0});
}

void HitStop::OnDisable() {
  returnLeft = haltLeft = behind = 0;
  SetPace(1);
  Object().SetLocalPosition(home);
}

void HitStop::Describe(engine::Description<HitStop>& d) {
  d.Field("distance", &HitStop::distance)
      .Field("duration", &HitStop::duration)
      .Field("halt", &HitStop::halt)
      .Field("hurt", &HitStop::hurt)
      .Field("interrupts", &HitStop::interrupts);
}

}  // namespace game
