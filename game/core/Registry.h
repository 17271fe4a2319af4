#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/core/StartUp.h"

namespace game {

// Base class of an asset that exists once and gives code access to the content of a module. For
// example, ItemFiles belongs to items. GameLoader initializes all registries in a fixed order. They
// stay in memory until the program ends.
template <class T>
class Registry : public engine::Asset, public IInitializableAtStart {
 public:
  // Null until GameLoader has initialized the registry, and in tests that don't need it.
  static const engine::Ref<T>& Instance() { return instance; }

  // Makes this asset the registry. Subclasses that find content by name build their dictionary
  // here, and throw an exception if two things have the same name.
  void Initialize() override { instance = static_cast<T*>(this); }

 private:
  static inline engine::Ref<T> instance;
};

}  // namespace game
