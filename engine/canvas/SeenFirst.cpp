#include "engine/canvas/SeenFirst.h"

#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(SeenFirst);

bool SeenFirst::CanBeSeen() const { return World().clock.RealTime() >= seenAt; }

void SeenFirst::OnEnable() {
  constexpr double look = 0.3;  // seconds
  seenAt = World().clock.RealTime() + look;
}

}  // namespace engine
