// Very small things that scenes and templates are put together from.
#pragma once

#include <functional>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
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

ENGINE_ENUM(Platform, int, Linux, Android, IPhone);

// Gives the box collider on its object the size of the sprite there.
class SpriteRendererColliderResizer : public engine::Component {
 public:
  void SetSize();

  static void Describe(engine::Description<SpriteRendererColliderResizer>& d);

 protected:
  void Awake() override { SetSize(); }
};

// The other way round: gives the sliced or tiled sprite on its object the size of a collider.
class MimicColliderSize : public engine::Component {
 public:
  static void Describe(engine::Description<MimicColliderSize>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::BoxCollider> boxCollider;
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
  void Awake() override;
};

// Runs something when the object goes.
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

// Runs something every frame, as long as the object is on.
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

// Lets content differ between kinds of device.
class PlatformEvent : public engine::Component {
 public:
  static void Describe(engine::Description<PlatformEvent>& d);

 protected:
  void Awake() override;

 private:
  std::vector<Platform> targets;
  bool result = true;  // whether "onTrue" is for the targets, or for all others
  engine::AuthoredEvent<> onTrue;
  engine::AuthoredEvent<> onFalse;
};

// Lets content answer when a particle of the system on its object hits something.
class ParticlesCollideEvent : public engine::Component {
 public:
  static void Describe(engine::Description<ParticlesCollideEvent>& d);

 protected:
  void Awake() override;

 private:
  void OnCollided() { engineEvent(); }

  engine::AuthoredEvent<> engineEvent;
};

// Writes down whatever the particles of a system hit, to find out why they vanish.
class ParticleTrigger : public engine::Component {
 public:
  static void Describe(engine::Description<ParticleTrigger>& d);

 protected:
  void Awake() override;

 private:
  void OnCollided(engine::SceneObject& other);

  engine::Ref<engine::ParticleSystem> particleSystem;
};

// Sets how many frames a second the program aims at, when content calls it.
class FpsSetter : public engine::Component {
 public:
  void Set();

  static void Describe(engine::Description<FpsSetter>& d);

 private:
  int targetFps = 60;
};

// Gives another material to all sprites that have a certain one, when content calls it.
class ReplaceAllMaterials : public engine::Component {
 public:
  void Replace() { Replace(materialToReplace, newMaterial); }
  void Replace(engine::Ref<engine::Material> old, engine::Ref<engine::Material> fresh);

  static void Describe(engine::Description<ReplaceAllMaterials>& d);

 private:
  engine::Ref<engine::Material> materialToReplace;
  engine::Ref<engine::Material> newMaterial;
};

// Marks an object that has to keep its place among its siblings, for tools that sort them.
class DontRearrange : public engine::Component {
 public:
  static void Describe(engine::Description<DontRearrange>&) {}
};

// Places to choose from, some more likely than others.
class TransformWeigtableGroup
    : public GroupComponent<Weightable<engine::Ref<engine::SceneObject>>> {
 public:
  static void Describe(engine::Description<TransformWeigtableGroup>& d);
};

}  // namespace game
