#include "engine/canvas/TapGracePeriod.h"

#include "engine/canvas/PointerRouter.h"
#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(TapGracePeriod);

bool TapGracePeriod::CanBeSeen() const { return World().Get<PointerRouter>().SeenTime() >= seenAt; }

void TapGracePeriod::OnEnable() {
  constexpr double look = 0.3;  // seconds that players need to see what has appeared
  seenAt = World().Get<PointerRouter>().SeenTime() + look;
}

}  // namespace engine
