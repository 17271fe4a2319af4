#pragma once

#include <functional>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/Group.h"
#include "game/foundation/collections/WeightedRandom.h"

namespace engine {
class BoxCollider;
class Material;
class ParticleSystem;
}  // namespace engine

namespace game {

// Gives the box collider on its object the size of the sprite on the same object.
class SpriteRendererColliderResizer : public engine::Component {
 public:
  void SetSize();

  static void Describe(engine::Description<SpriteRendererColliderResizer>& d);

 protected:
  void Awake() override { SetSize(); }
};

// Gives the sliced or tiled sprite on its object the size of a collider.
class MimicColliderSize : public engine::Component {
 public:
  static void Describe(engine::Description<MimicColliderSize>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::BoxCollider> boxCollider;
};

// Whenever its object is enabled, moves it to the position of the object's parent.
class ResetPositionOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<ResetPositionOnEnable>&) {}

 protected:
  void OnEnable() override;
};

// Destroys its object as soon as the object awakes. For objects that are needed only while somebody
// edits the scene.
class DestroyOnAwake : public engine::Component {
 public:
  static void Describe(engine::Description<DestroyOnAwake>&) {}

 protected:
  void Awake() override;
};

class ActionOnDestroy : public engine::Component {
 public:
  void Initialize(std::function<void()> onDestroy) { action = std::move(onDestroy); }

  static void Describe(engine::Description<ActionOnDestroy>&) {}

 protected:
  void OnDestroy() override {
    if (action) action();
  }

 private:
  std::function<void()> action;
};

// Calls a function in each frame while its object is active.
class Updateble : public engine::Component {
 public:
  void Initialize(std::function<void()> everyFrame) { updateAction = std::move(everyFrame); }

  static void Describe(engine::Description<Updateble>&) {}

 protected:
  void Update() override {
    if (updateAction) updateAction();
  }

 private:
  std::function<void()> updateAction;
};

// Raises an event when a particle of the system on its object hits something.
class ParticlesCollideEvent : public engine::Component {
 public:
  static void Describe(engine::Description<ParticlesCollideEvent>& d);

 protected:
  void Awake() override;

 private:
  void OnCollided() { engineEvent(); }

  engine::AuthoredEvent<> engineEvent;
};

// Logs the names of all objects that the particles of a system hit, to find out why particles
// disappear.
class ParticleTrigger : public engine::Component {
 public:
  static void Describe(engine::Description<ParticleTrigger>& d);

 protected:
  void Awake() override;

 private:
  void OnCollided(engine::SceneObject& other);

  engine::Ref<engine::ParticleSystem> particleSystem;
};

// Sets the frame rate of the game when an event in the JSON calls Set.
class FpsSetter : public engine::Component {
 public:
  void Set();

  static void Describe(engine::Description<FpsSetter>& d);

 private:
  int targetFps = 60;
};

// When an event in the JSON calls Replace, all sprites in the scene that use materialToReplace get
// newMaterial instead.
class ReplaceAllMaterials : public engine::Component {
 public:
  void Replace() { Replace(materialToReplace, newMaterial); }
  void Replace(engine::Ref<engine::Material> old, engine::Ref<engine::Material> fresh);

  static void Describe(engine::Description<ReplaceAllMaterials>& d);

 private:
  engine::Ref<engine::Material> materialToReplace;
  engine::Ref<engine::Material> newMaterial;
};

// Tells tools that sort objects to keep this object at its position among its siblings.
class DontRearrange : public engine::Component {
 public:
  static void Describe(engine::Description<DontRearrange>&) {}
};

// Positions from which one is chosen at random, by weight.
class TransformWeigtableGroup
    : public GroupComponent<Weightable<engine::Ref<engine::SceneObject>>> {
 public:
  static void Describe(engine::Description<TransformWeigtableGroup>& d);
};

}  // namespace game
