#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/object/Scene.h"

namespace game {

// Base of a component that exists once and survives changes of scene. The first to wake stays; a
// later copy, brought along by a new scene, destroys its object. Whoever overrides Wake or
// OnDestroy calls these first.
template <class T>
class Singleton : public engine::Component {
 public:
  static T* Instance() { return instance.Get(); }

 protected:
  void Wake() override {
    if (instance) return Object().Destroy();
    instance = static_cast<T*>(this);
    Object().Scene().KeepForever(Object());
  }
  void OnDestroy() override {
    if (instance == static_cast<T*>(this)) instance = nullptr;
  }

 private:
  static inline engine::Ref<T> instance;
};

}  // namespace game
