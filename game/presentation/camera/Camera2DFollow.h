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

// The area of the world that the camera may show.
struct Limit {
  float MinX = 0;
  float MaxX = 0;
  float MinY = 0;
  float MaxY = 0;

  bool operator==(const Limit&) const = default;
  static void Describe(engine::Description<Limit>& d);
};

// Makes the camera follow a target smoothly. This component moves its own object, and the camera is
// a child of that object. If there are several targets or limits, only the one that was added last
// counts. Works in real time, so also while the game is paused.
class Camera2DFollow : public engine::Component, public SceneSingleton<Camera2DFollow> {
 public:
  // Begins to follow the hero, starting at the hero's position.
  void Initialize(engine::SceneObject& player);

  void AddTarget(engine::SceneObject& target) { targets.push_back(&target); }
  void RemoveTarget(const engine::SceneObject& target);
  engine::SceneObject* Target() const;
  void TeleportToPlayer();

  void SetLimit(const Limit& limit);
  void RemoveLimit(const Limit& limit);
  void ClearLimits() { limits.clear(); }

  // Shifts the view in the direction that the target faces, so that more is visible in front of the
  // target than behind it.
  void SetLookAhead(bool on);

  engine::Camera& Camera() const { return *camera; }

  // Roughly the time in seconds that the camera needs to reach its target. Vertical movement takes
  // 1.5 times as long.
  float damping = 1;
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

// Makes the camera follow this object from a call of AddTarget until a call of RemoveTarget.
class CameraTargetOverrider : public engine::Component {
 public:
  void AddTarget();
  void RemoveTarget();

  static void Describe(engine::Description<CameraTargetOverrider>& d);
};

}  // namespace game
