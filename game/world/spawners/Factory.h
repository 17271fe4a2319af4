#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace game {

// Makes things that are used up one day, for whoever knows no more of them.
class Factory : public engine::Asset {
 public:
  virtual IRespawnable& Get(engine::SceneObject& parent, engine::Vector2 position) const = 0;

  static void Describe(engine::Description<Factory>&) {}
};

// One that makes a certain kind.
template <class T>
class FactoryOf : public Factory {
 public:
  IRespawnable& Get(engine::SceneObject& parent, engine::Vector2 position) const final {
    return GetObject(parent, position);
  }
  virtual T& GetObject(engine::SceneObject& parent, engine::Vector2 position) const = 0;
};

}  // namespace game
