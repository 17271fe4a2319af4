/*
 * Keeps one queue per template, ordered by when its objects were last taken. Take reuses or
 * creates an object and moves it to the back; Flush empties all queues.
 */
#include "game/foundation/deprecated/PoolerV2.h"

#include "engine/content/Describe.h"
#include "engine/object/Scene.h"

namespace game {

ENGINE_CLASS(PoolerV2);

void PoolerV2::Awake() {
  Singleton::Awake();
  if (Instance() == this) Object().Scene().Cleared.Add(this, &PoolerV2::Flush);
}

Poolable& PoolerV2::Take(engine::Ref<engine::Template> objectTemplate) {
  auto& pool = pools[objectTemplate.Get()];
  while (!pool.empty() && !pool.front()) pool.pop_front();
  Poolable* taken = nullptr;
  // Only the front is checked: while it is in use, free objects behind it wait.
  if (!pool.empty() && !pool.front()->InUse) {
    taken = pool.front().Get();
    pool.pop_front();
  } else {
    taken = objectTemplate->CreateAt(Object().Position(), &Object()).Get<Poolable>();
  }
  pool.push_back(taken);
  taken->InUse = true;
  taken->OnPoolStart();
  return *taken;
}

void PoolerV2::DestroyAllObjects() {
  if (auto* pooler = Instance()) pooler->Flush();
}

void PoolerV2::Flush() {
  // Empties the member first, so that an OnFlush that takes objects can't change the map during
  // the loop.
  for (const auto& [key, pool] : std::exchange(pools, {})) {
    for (const auto& object : pool) {
      if (!object) continue;
      object->OnFlush();
      object->Object().Destroy();
    }
  }
}

}  // namespace game
