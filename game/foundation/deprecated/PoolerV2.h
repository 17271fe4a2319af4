#pragma once

#include <deque>
#include <unordered_map>

#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace game {

// Base of the objects that PoolerV2 holds. Only InUse decides whether PoolerV2 may reuse the
// object. So an object can stay active for a while after it was given back.
class Poolable : public engine::Component {
 public:
  bool InUse = false;

  // Gives the object back to its pool.
  void EndPool() { InUse = false; }

 protected:
  virtual void OnPoolStart() {}
  // Called before the object is destroyed together with its pool.
  virtual void OnFlush() {}

 private:
  friend class PoolerV2;
};

// Like Pooler, but an object can be reused as soon as its InUse is false, even if it is still
// active. The object that was taken longest ago is reused. While that one is in use, a new object
// is made.
class PoolerV2 : public Singleton<PoolerV2> {
 public:
  template <class T>
  static T& GetObject(const engine::TemplateOf<T>& objectTemplate) {
    return static_cast<T&>(Instance()->Take(objectTemplate.Get()));
  }
  // Also destroys the objects in use. Does nothing when there is no PoolerV2.
  static void DestroyAllObjects();

  static void Describe(engine::Description<PoolerV2>&) {}

 protected:
  void Awake() override;
  void OnDestroy() override { Flush(); }

 private:
  Poolable& Take(engine::Ref<engine::Template> objectTemplate);
  void Flush();

  std::unordered_map<engine::Template*, std::deque<engine::Ref<Poolable>>> pools;
};

}  // namespace game
