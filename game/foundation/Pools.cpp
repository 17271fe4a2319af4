#include "game/foundation/Pools.h"

#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(Pooler);
ENGINE_CLASS(PoolerV2);

namespace {

engine::Ref<PoolerV3> poolerV3;

// The one that was taken longest ago, if it is free, or a new one. It goes to the end of the queue.
template <class T, class IsFree, class Make>
T& TakeOldest(std::deque<engine::Ref<T>>& pool, IsFree isFree, Make make) {
  while (!pool.empty() && !pool.front()) pool.pop_front();
  engine::Ref<T> taken;
  if (!pool.empty() && isFree(*pool.front())) {
    taken = pool.front();
    pool.pop_front();
  } else {
    taken = &make();
  }
  pool.push_back(taken);
  return *taken;
}

}  // namespace

void Pooler::Wake() {
  Singleton::Wake();
  if (Instance() == this) Object().Scene().Cleared.Add(this, &Pooler::DestroyAllObjects);
}

engine::SceneObject& Pooler::GetObject(engine::Ref<engine::Template> objectTemplate) {
  engine::SceneObject& object = TakeOldest(
      pools[objectTemplate.Get()], [](engine::SceneObject& oldest) { return !oldest.IsActive(); },
      [&]() -> engine::SceneObject& {
        return objectTemplate->CreateAt(Object().Position(), &Object());
      });
  object.SetActive(true);
  return object;
}

void Pooler::DestroyAllObjects() {
  for (const auto& [key, pool] : std::exchange(pools, {})) {
    for (const auto& object : pool) {
      if (object) object->Destroy();
    }
  }
}

void PoolerV2::Wake() {
  Singleton::Wake();
  if (Instance() == this) Object().Scene().Cleared.Add(this, &PoolerV2::Flush);
}

Poolable& PoolerV2::Take(engine::Ref<engine::Template> objectTemplate) {
  Poolable& object = TakeOldest(
      pools[objectTemplate.Get()], [](Poolable& oldest) { return !oldest.InUse; },
      [&]() -> Poolable& {
        return *objectTemplate->CreateAt(Object().Position(), &Object()).Get<Poolable>();
      });
  object.InUse = true;
  object.OnPoolStart();
  return object;
}

void PoolerV2::DestroyAllObjects() {
  if (auto* pooler = Instance()) pooler->Flush();
}

void PoolerV2::Flush() {
  for (const auto& [key, pool] : std::exchange(pools, {})) {
    for (const auto& object : pool) {
      if (!object) continue;
      object->OnFlush();
      object->Object().Destroy();
    }
  }
}

void PoolableV3::Release() { PoolerV3::Release(*this); }

PoolerV3& PoolerV3::Instance() {
  if (!poolerV3) {
    poolerV3 = &engine::World::Current().scene.Create("PoolerV3").Add<PoolerV3>();
  }
  return *poolerV3;
}

PoolableV3& PoolerV3::Take(engine::Ref<engine::Template> objectTemplate) {
  auto pool = pools.find(objectTemplate.Get());
  engine::Ref<PoolableV3> object;
  while (pool != pools.end() && !object && !pool->second.empty()) {
    object = pool->second.front();
    pool->second.pop_front();
  }
  if (!object) {
    object = objectTemplate->CreateAt(Object().Position(), &Object()).Get<PoolableV3>();
    object->madeFrom = objectTemplate;
    object->OnInitialize();
  }
  object->Object().SetParent(nullptr);
  object->released = false;
  object->OnPoolStart();
  return *object;
}

void PoolerV3::Release(PoolableV3& object) {
  if (object.released) return;
  // What no pool has made has none to go back to.
  if (!object.madeFrom) return object.Object().Destroy();
  PoolerV3& pool = Instance();
  pool.pools[object.madeFrom.Get()].push_back(&object);
  object.released = true;
  object.OnPoolEnd();
  object.Object().SetParent(&pool.Object());
}

void PoolerV3::Clear() {
  if (!poolerV3) return;
  for (const auto& [key, pool] : std::exchange(poolerV3->pools, {})) {
    for (const auto& object : pool) {
      if (object) object->Object().Destroy();
    }
  }
}

}  // namespace game
