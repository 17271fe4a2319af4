#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Carries interface elements that follow things in the world, such as the bars above fighters.
// Active only while there are any. Remove an element before it is destroyed.
class WorldCanvas : public engine::Component {
 public:
  void AddChild(engine::SceneObject& child, engine::SceneObject& followedPoint);
  // The element itself stays where it is.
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
