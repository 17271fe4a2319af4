/*
 * Lets authored content raise an event through a method call, either at once or after a delay. The
 * delayed kind hands a callback to a wait that belongs to the component, and its update mode
 * decides which clock the wait uses.
 */
#include "game/presentation/widgets/buttons/EventRelays.h"

#include "engine/content/Describe.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(EngineEventComponent);
ENGINE_CLASS(EngineEventComponentDelayed);

void EngineEventComponent::Describe(engine::Description<EngineEventComponent>& d) {
  d.Field("engineEvent", &EngineEventComponent::engineEvent)
      .Method("Invoke", &EngineEventComponent::Invoke)
      .Method("Call", &EngineEventComponent::Call);
}

void EngineEventComponentDelayed::Describe(engine::Description<EngineEventComponentDelayed>& d) {
  d.Field("delay", &EngineEventComponentDelayed::delay)
      .Field("updateMode", &EngineEventComponentDelayed::updateMode)
      .Field("engineEvent", &EngineEventComponentDelayed::engineEvent)
      .Method("Invoke", &EngineEventComponentDelayed::Invoke);
}

void EngineEventComponentDelayed::Invoke() {
  // The callback reads engineEvent through `this` when the wait ends, so it raises the event as it
  // is then, not as it was when Invoke was called.
  auto raise = [this] { engineEvent(); };
  if (updateMode == UpdateMode::Unscaled) {
    WaitForUnscaled(*this, delay, raise);
  } else {
    WaitFor(*this, delay, raise);
  }
}

}  // namespace game
