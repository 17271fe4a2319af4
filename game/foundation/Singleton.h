#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/object/Scene.h"

namespace game {

// Gives access to an object that exists once in a scene, such as the game's user interface.
// Instance() returns the object that last called BecomeInstance; null if there is none or if it has
// been destroyed.
template <class T>
class SceneSingleton {
 public:
  static T* Instance() { return instance.Get(); }

 protected:
  void BecomeInstance() { instance = static_cast<T*>(this); }

 private:
  static inline engine::Ref<T> instance;
};

// Base class of a component that exists once and survives changes of scene. The first instance
// stays. Each later one, for example in a new scene, destroys its own object. Subclasses that
// override Awake must call this Awake first.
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
