#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Singleton.h"

namespace engine {
class Camera;
}

namespace game {

// The part of the world that the camera may show.
struct Limit {
  float MinX = 0;
  float MaxX = 0;
  float MinY = 0;
  float MaxY = 0;

  bool operator==(const Limit&) const = default;
  static void Describe(engine::Description<Limit>& d);
};

// Moves its object, on which the camera hangs, smoothly after whoever was named last as a target,
// also while the game is paused. The limit that was set last keeps the view inside.
class Camera2DFollow : public engine::Component, public SceneSingleton<Camera2DFollow> {
 public:
  // Begins to follow, from the target's place.
  void Initialize(engine::SceneObject& player);

  void AddTarget(engine::SceneObject& target) { targets.push_back(&target); }
  void RemoveTarget(const engine::SceneObject& target);
  engine::SceneObject* Target() const;
  // At once.
  void TeleportToPlayer();

  void SetLimit(const Limit& limit);
  void RemoveLimit(const Limit& limit);
  void ClearLimits() { limits.clear(); }

  // Shows more of what lies ahead of the target.
  void SetLookAhead(bool on);

  engine::Camera& Camera() const { return *camera; }

  float damping = 1;  // seconds; half as long again upwards and downwards
  float lookAheadFactor = 50;

  static void Describe(engine::Description<Camera2DFollow>& d);

 protected:
  void Update() override;

 private:
  engine::Vector2 KeepInLimit(engine::Vector2 position) const;

  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::SceneObject> player;
  std::vector<engine::Ref<engine::SceneObject>> targets;
  std::vector<Limit> limits;
  engine::Vector2 currentVelocity;
  float lookAheadPos = 0;
  bool lookAhead = false;
};

// Lets the camera follow its object for a while.
class CameraTargetOverrider : public engine::Component {
 public:
  void AddTarget();
  void RemoveTarget();

  static void Describe(engine::Description<CameraTargetOverrider>& d);
};

}  // namespace game
