// How a player aims what is thrown in an arc: with a stick that shows where it would fly.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace engine {
class RectTransform;
}

namespace game {

// What a skill tells that is aimed with the stick.
class IAimableSkill {
 public:
  virtual ~IAimableSkill() = default;
  // In units a second, at full strength.
  virtual float Force() const = 0;
  virtual float Gravity() const = 0;
  // What stops the flight.
  virtual std::uint32_t LayerMask() const = 0;
  virtual const engine::SceneObject& SpawnPoint() const = 0;
  // The skill's own limits on where it can be thrown.
  virtual engine::Vector2 FilterInput(engine::Vector2 input) const = 0;
};

// Marks the first quarter of a second of a flight, and where it ends.
class TrajectoryDrawer : public engine::Component {
 public:
  void Draw(const engine::SceneObject& spawnPoint, engine::Vector2 velocity, float gravityScale,
            std::uint32_t layerMask);
  void Clear();

  static engine::Vector2 GetPointPosition(const engine::SceneObject& spawnPoint,
                                          engine::Vector2 velocity, float gravityScale, float time);

  static void Describe(engine::Description<TrajectoryDrawer>& d);

 private:
  void Initialize();

  engine::Ref<engine::Template> pointTemplate;
  engine::Ref<engine::Template> hitPointTemplate;
  int pointAmount = 10;
  bool initialized = false;
  std::vector<engine::Ref<engine::SceneObject>> points;
  engine::Ref<engine::SceneObject> hitPoint;
};

// Appears while a skill is being aimed, and tells where the player has let go. It needs a live
// skill: one that goes away meanwhile just ends the aiming.
class SkillJoystick : public engine::Component,
                      public engine::IPointerDown,
                      public engine::IDrag,
                      public engine::IPointerUp {
 public:
  engine::Event<engine::Vector2> MoveEvent;
  engine::Event<engine::Vector2> ReleaseEvent;

  // The component that the skill is.
  void Enable(engine::Ref<engine::Component> aimable);
  // No longer than 1.
  engine::Vector2 GetInput() const { return input; }
  bool Touched() const { return touched; }
  void UpdateMove(engine::Vector2 push);

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<SkillJoystick>& d);

 protected:
  void OnDisable() override { LetGo(); }

 private:
  void LetGo();

  engine::Ref<engine::RectTransform> interactZone;
  engine::Ref<engine::RectTransform> handler;
  engine::Ref<TrajectoryDrawer> trajectoryDrawer;
  engine::Ref<engine::Component> skill;
  bool touched = false;
  int finger = 0;
  engine::Vector2 input;
};

}  // namespace game
