/*
 * Forwards enabling and disabling to events from the JSON, at once or after a delay. The delayed
 * form counts in Update and starts again from zero whenever it is enabled.
 */
#include "game/presentation/hooks/Callers.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(CallOnEnable);
ENGINE_CLASS(CallOnDisable);
ENGINE_CLASS(CallOnEnableWithDelay);

void CallOnEnableWithDelay::OnEnable() {
  timer = 0;
  triggered = false;
}

void CallOnEnableWithDelay::Update() {
  if (triggered) return;
  timer += Time().Delta();
  if (timer < delay) return;
  // Set before the event is raised: if a handler disables and enables the object again, OnEnable
  // clears the flag, and that restart must not be overwritten.
  triggered = true;
  engineEvent();
}

void EngineCallbackReceiver::Describe(engine::Description<EngineCallbackReceiver>& d) {
  d.Field("action", &EngineCallbackReceiver::action)
      .Method("CallEvent", &EngineCallbackReceiver::CallEvent);
}

void CallOnEnable::Describe(engine::Description<CallOnEnable>& d) {
  d.Base<EngineCallbackReceiver>();
}

void CallOnDisable::Describe(engine::Description<CallOnDisable>& d) {
  d.Base<EngineCallbackReceiver>();
}

void CallOnEnableWithDelay::Describe(engine::Description<CallOnEnableWithDelay>& d) {
  d.Field("delay", &CallOnEnableWithDelay::delay)
      .Field("engineEvent", &CallOnEnableWithDelay::engineEvent);
}

}  // namespace game
