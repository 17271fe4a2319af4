/*
 * Takes a holder's component out of the shared list when the holder is destroyed.
 */
#include "game/foundation/deprecated/InstanceHolder.h"

#include <algorithm>

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(InstanceHolder);

void InstanceHolder::OnDestroy() {
  // Finds nothing if Initialize never ran, and the end iterator must not be erased.
  auto own = std::ranges::find(instances, component);
  if (own != instances.end()) instances.erase(own);
}

void InstanceHolder::Describe(engine::Description<InstanceHolder>& d) {
  d.Field("Component", &InstanceHolder::component)
      .Method("Initialize", &InstanceHolder::Initialize);
}

}  // namespace game
