#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/core/StartUp.h"

namespace game {

// Base class of an asset that exists once and gives code access to everything that the JSON defines
// for one module. For example, ItemFiles has all items. GameLoader initializes all registries in a
// fixed order. They stay in memory until the program ends.
template <class T>
class Registry : public engine::Asset, public IInitializableAtStart {
 public:
  // Null until GameLoader has initialized the registry, and in tests that don't need it.
  static const engine::Ref<T>& Instance() { return instance; }

  // Makes this asset the registry. Subclasses whose assets are found by name build a dictionary of
  // them here, and throw an exception if two assets have the same name.
  void Initialize() override { instance = static_cast<T*>(this); }

 private:
  static inline engine::Ref<T> instance;
};

}  // namespace game
