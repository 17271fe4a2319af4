#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/object/Scene.h"

namespace game {

// Base of what exists once, such as the interface of the game: whoever was made it last. Null
// before, and when that one is gone.
template <class T>
class SceneSingleton {
 public:
  static T* Instance() { return instance.Get(); }

 protected:
  void BecomeInstance() { instance = static_cast<T*>(this); }

 private:
  static inline engine::Ref<T> instance;
};

// Base of a component that exists once and survives changes of scene. The first to wake stays; a
// later copy, brought along by a new scene, destroys its object. Whoever overrides Wake
// calls this first.
template <class T>
class Singleton : public engine::Component, public SceneSingleton<T> {
 protected:
  void Awake() override {
    if (this->Instance()) return Object().Destroy();
    this->BecomeInstance();
    Object().Scene().KeepForever(Object());
  }
};

}  // namespace game
