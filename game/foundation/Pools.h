// Pools for objects that are needed often and only for a short time. Each pool reuses objects that
// were made from the same template.
#pragma once

#include <deque>
#include <unordered_map>

#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace game {

// A pool for objects that deactivate themselves when they are done. It keeps references to all
// objects that it has made, and reuses the object that was taken longest ago. If that object is
// still active, the pool makes a new one without looking at the others. The pool survives changes
// of scene; its objects don't.
class Pooler : public Singleton<Pooler> {
 public:
  // Returns an active object that is a child of the pool.
  engine::SceneObject& GetObject(engine::Ref<engine::Template> objectTemplate);
  template <class T>
  static T& GetObject(const engine::TemplateOf<T>& objectTemplate) {
    return *Instance()->GetObject(objectTemplate.Get()).template Get<T>();
  }
  // Also destroys objects that are in use.
  void DestroyAllObjects();

  static void Describe(engine::Description<Pooler>&) {}

 protected:
  void Awake() override;

 private:
  std::unordered_map<engine::Template*, std::deque<engine::Ref<engine::SceneObject>>> pools;
};

// Base class of objects that are taken from a PoolerV3 and released explicitly. The pool neither
// activates nor deactivates them: each subclass must show itself when it is set up, and hide itself
// in OnPoolEnd.
class PoolableV3 : public engine::Component {
 public:
  engine::Ref<engine::Template> Template() const { return madeFrom; }
  bool Released() const { return released; }
  // Returns the object to its pool. Does nothing if the object has been released already.
  void Release();

 protected:
  // Called once, when the object is made.
  virtual void OnInitialize() {}
  virtual void OnPoolStart() {}
  virtual void OnPoolEnd() {}

 private:
  friend class PoolerV3;

  engine::Ref<engine::Template> madeFrom;
  bool released = false;
};

// Keeps released objects for reuse, in one pool for each template. This component is created when
// it is first needed, and is destroyed with its scene.
class PoolerV3 : public engine::Component {
 public:
  template <class T>
  static T& GetObject(const engine::TemplateOf<T>& objectTemplate) {
    return static_cast<T&>(Instance().Take(objectTemplate.Get()));
  }
  static void Release(PoolableV3& object);
  // Destroys the released objects. Those in use stay.
  static void Clear();

 private:
  static PoolerV3& Instance();
  PoolableV3& Take(engine::Ref<engine::Template> objectTemplate);

  std::unordered_map<engine::Template*, std::deque<engine::Ref<PoolableV3>>> pools;
};

}  // namespace game
