/*
 * Compares callType in both Awake and Start, so at most one of them runs CallInternal; with
 * Manual, neither does.
 */
#include "game/presentation/hooks/Caller.h"

#include "engine/content/Describe.h"

namespace game {

void Caller::Awake() {
  if (callType == CallType::OnWake) CallInternal();
}

void Caller::Start() {
  if (callType == CallType::OnFirstFrame) CallInternal();
}

void Caller::Describe(engine::Description<Caller>& d) {
  d.Field("callType", &Caller::callType).Method("Call", &Caller::Call);
}

}  // namespace game
