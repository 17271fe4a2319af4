#include "game/foundation/Pools.h"

#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(Pooler);

namespace {

engine::Ref<PoolerV3> poolerV3;

}  // namespace

void Pooler::Awake() {
  Singleton::Awake();
  if (Instance() == this) Object().Scene().Cleared.Add(this, &Pooler::DestroyAllObjects);
}

engine::SceneObject& Pooler::GetObject(engine::Ref<engine::Template> objectTemplate) {
  auto& pool = pools[objectTemplate.Get()];
  while (!pool.empty() && !pool.front()) pool.pop_front();
  engine::SceneObject* taken = nullptr;
  if (!pool.empty() && !pool.front()->IsActive()) {
    taken = pool.front().Get();
    pool.pop_front();
  } else {
    taken = &objectTemplate->CreateAt(Object().Position(), &Object());
  }
  pool.push_back(taken);
  taken->SetActive(true);
  return *taken;
}

void Pooler::DestroyAllObjects() {
  for (const auto& [key, pool] : std::exchange(pools, {})) {
    for (const auto& object : pool) {
      if (object) object->Destroy();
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
  // An object that wasn't taken from a pool has none to return to.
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
