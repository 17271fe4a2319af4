/*
 * Times how long a used object rests, and restores that rest from saved data. Initialize builds
 * the CooldownHandler, so it has to run before StartCooldown, GetState or RestoreState, which all
 * dereference it. The handler keeps the start time and checks it repeatedly until the duration has
 * passed, then raises cooldownEnded through its callback.
 */
#include "game/world/locations/RealmEntity.h"

#include <cmath>
#include <limits>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/GameTimer.h"
#include "game/foundation/Delays.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationData.h"
#include "game/world/locations/SavedState.h"

namespace game {

ENGINE_CLASS(RealmEntity);

template class ISavableEntity<DefaultTimeData>;

namespace {

constexpr float endless = std::numeric_limits<float>::max();

}  // namespace

void DefaultTimeData::Describe(engine::Description<DefaultTimeData>& d) {
  d.Field("t", &DefaultTimeData::t);
}

float CooldownIn(const Location& location, float inRealm) {
  return location.Asset().Type() == LocationType::Realm ? inRealm : endless;
}

CooldownHandler::CooldownHandler(engine::Component& ownCaller, const Location& location,
                                 float inRealm, std::function<void()> onEnd)
    : caller(&ownCaller), duration(CooldownIn(location, inRealm)), endCallback(std::move(onEnd)) {}

void CooldownHandler::StartCooldown() { StartCooldownInternal(GameTimer::CurrentTime()); }

void CooldownHandler::TryStartCooldown(std::int64_t startTime) {
  // A saved time of 0 means that no cooldown was running.
  if (startTime <= 0) return;
  const auto now = static_cast<double>(GameTimer::CurrentTime());
  if (static_cast<double>(startTime) + duration > now) StartCooldownInternal(startTime);
}

void CooldownHandler::StartCooldownInternal(std::int64_t startTime) {
  lastTimeStarted = startTime;
  LocationDataManager::SaveSoon();
  // If a cooldown is already running, only its start time moves, and the pending check picks that
  // up; a second chain of checks would call endCallback too early or twice. An endless cooldown
  // needs no checks.
  if (!std::exchange(inCooldown, true) && duration < endless) CheckCooldown();
}

bool CooldownHandler::IsOver() const {
  // Drops the fraction of the duration: a start at 100 with a duration of 90.7 ends at 190.
  const double end = static_cast<double>(lastTimeStarted) + std::trunc(duration);
  return static_cast<double>(GameTimer::CurrentTime()) >= end;
}

void CooldownHandler::CheckCooldown() {
  if (!IsOver()) return WaitFor(*caller, 1, [this] { CheckCooldown(); });
  // Reset the state before the callback, so that a callback which starts a new cooldown also gets
  // a new chain of checks.
  lastTimeStarted = 0;
  inCooldown = false;
  endCallback();
}

void RealmEntity::Describe(engine::Description<RealmEntity>& d) {
  d.Field("id", &RealmEntity::id)
      .Needed("cooldownDuration", &RealmEntity::cooldownDuration)
      .Field("initializedUnused", &RealmEntity::initializedUnused)
      .Field("initializedUsed", &RealmEntity::initializedUsed)
      .Field("cooldownEnded", &RealmEntity::cooldownEnded)
      .Method("StartCooldown", &RealmEntity::StartCooldown);
}

std::string RealmEntity::Id() const { return id.empty() ? Object().name : id; }

void RealmEntity::Initialize(Location& location) {
  cooldownHandler.emplace(*this, location, cooldownDuration->Get(), [this] { cooldownEnded(); });
  initializedUnused();
}

void RealmEntity::RestAfterUse(const engine::SceneObject& used) {
  if (auto* its = used.GetInParents<RealmEntity>()) its->StartCooldown();
}

void RealmEntity::RestoreState(const DefaultTimeData& state) {
  cooldownHandler->TryStartCooldown(state.t);
  (cooldownHandler->InCooldown() ? initializedUsed : initializedUnused)();
}

}  // namespace game
