/*
 * Two components that raise their inherited event by themselves, one in Awake and the other with a
 * delay after OnEnable.
 */
#include "game/presentation/deprecated/DelayedCalls.h"

#include "engine/content/Describe.h"
#include "game/foundation/FrameHelpers.h"

namespace game {

ENGINE_CLASS(CallInX);
ENGINE_CLASS(CallOnAwake);

// No wait is cancelled here, so each OnEnable requests another one, even while an earlier one is
// pending.
void CallInX::OnEnable() { WaitForIndependent(time, engine::Action(this, &CallInX::CallEvent)); }

void CallInX::Describe(engine::Description<CallInX>& d) {
  d.Base<EngineCallbackReceiver>().Field("time", &CallInX::time);
}

void CallOnAwake::Describe(engine::Description<CallOnAwake>& d) {
  d.Base<EngineCallbackReceiver>();
}

}  // namespace game
