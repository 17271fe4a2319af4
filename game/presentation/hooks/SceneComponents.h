// Very small things that scenes and templates are put together from.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/Group.h"
#include "game/foundation/collections/WeightedRandom.h"

namespace game {

// Gives the box collider on its object the size of the sprite there.
class SpriteRendererColliderResizer : public engine::Component {
 public:
  void SetSize();

  static void Describe(engine::Description<SpriteRendererColliderResizer>& d);

 protected:
  void Wake() override { SetSize(); }
};

// Returns to its parent's middle each time it is enabled.
class ResetPositionOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<ResetPositionOnEnable>&) {}

 protected:
  void OnEnable() override;
};

// For what is there only while a scene is being built.
class DestroyOnAwake : public engine::Component {
 public:
  static void Describe(engine::Description<DestroyOnAwake>&) {}

 protected:
  void Wake() override;
};

// Places to choose from, some more likely than others.
class TransformWeigtableGroup
    : public GroupComponent<Weightable<engine::Ref<engine::SceneObject>>> {
 public:
  static void Describe(engine::Description<TransformWeigtableGroup>& d);
};

}  // namespace game
