// Objects that come and go often aren't made anew each time: they are taken from a pool, keyed by
// the template that they were made from.
#pragma once

#include <deque>
#include <unordered_map>

#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace game {

// For objects that deactivate themselves when they are done. Holds every one it ever made and
// looks only at the one that was taken longest ago: while that is active, a new one is made.
// Survives changes of scene; its objects don't.
class Pooler : public Singleton<Pooler> {
 public:
  // Active, a child of the pool.
  engine::SceneObject& GetObject(engine::Ref<engine::Template> objectTemplate);
  template <class T>
  static T& GetObject(const engine::TemplateOf<T>& objectTemplate) {
    return *Instance()->GetObject(objectTemplate.Get()).template Get<T>();
  }
  // Those in use too.
  void DestroyAllObjects();

  static void Describe(engine::Description<Pooler>&) {}

 protected:
  void Awake() override;

 private:
  std::unordered_map<engine::Template*, std::deque<engine::Ref<engine::SceneObject>>> pools;
};

// Base of objects that are taken and released explicitly. The pool never activates them: each
// kind shows itself when it is set up, and hides itself in OnPoolEnd.
class PoolableV3 : public engine::Component {
 public:
  engine::Ref<engine::Template> Template() const { return madeFrom; }
  bool Released() const { return released; }
  // Back into the pool; a second time does nothing.
  void Release();

 protected:
  // Once, when it is made.
  virtual void OnInitialize() {}
  virtual void OnPoolStart() {}
  virtual void OnPoolEnd() {}

 private:
  friend class PoolerV3;

  engine::Ref<engine::Template> madeFrom;
  bool released = false;
};

// Holds released objects only. Made on demand, and gone with its scene.
class PoolerV3 : public engine::Component {
 public:
  template <class T>
  static T& GetObject(const engine::TemplateOf<T>& objectTemplate) {
    return static_cast<T&>(Instance().Take(objectTemplate.Get()));
  }
  static void Release(PoolableV3& object);
  // Destroys what lies in the pool; what is in use stays.
  static void Clear();

 private:
  static PoolerV3& Instance();
  PoolableV3& Take(engine::Ref<engine::Template> objectTemplate);

  std::unordered_map<engine::Template*, std::deque<engine::Ref<PoolableV3>>> pools;
};

}  // namespace game
