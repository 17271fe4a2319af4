/*
 * Each time it is enabled, sets a moment 0.3 seconds ahead by Pointers::SeenTime, and CanBeSeen is
 * false until then.
 */
#include "engine/canvas/SeenFirst.h"

#include "engine/canvas/Pointers.h"
#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(SeenFirst);

bool SeenFirst::CanBeSeen() const { return World().Get<Pointers>().SeenTime() >= seenAt; }

void SeenFirst::OnEnable() {
  constexpr double look = 0.3;  // seconds
  seenAt = World().Get<Pointers>().SeenTime() + look;
}

}  // namespace engine
