#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Contains elements of the user interface that follow objects in the world, such as the health bars
// of characters. It is active only while it has such elements. Remove an element before you destroy
// it.
class WorldCanvas : public engine::Component {
 public:
  void AddChild(engine::SceneObject& child, engine::SceneObject& followedPoint);
  // The child stops following its point, but isn't moved or destroyed.
  void RemoveChild(engine::SceneObject& child);

  static void Describe(engine::Description<WorldCanvas>&) {}

 protected:
  void Update() override;

 private:
  struct ChildAndPoint {
    engine::Ref<engine::SceneObject> child;
    engine::Ref<engine::SceneObject> followedPoint;
  };

  void UpdateVisibility();

  std::vector<ChildAndPoint> children;
};

}  // namespace game
