#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace game {

// Creates objects that can be used up and replaced, such as barrels (see IRespawnable). Callers
// needn't know the class of the objects.
class Factory : public engine::Asset {
 public:
  virtual IRespawnable& Get(engine::SceneObject& parent, engine::Vector2 position) const = 0;

  static void Describe(engine::Description<Factory>&) {}
};

// Base of the factories that create objects of the class T.
template <class T>
class FactoryOf : public Factory {
 public:
  IRespawnable& Get(engine::SceneObject& parent, engine::Vector2 position) const final {
    return GetObject(parent, position);
  }
  virtual T& GetObject(engine::SceneObject& parent, engine::Vector2 position) const = 0;
};

}  // namespace game
