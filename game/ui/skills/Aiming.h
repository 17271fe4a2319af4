// Aiming of skills that throw something in an arc: a joystick on the screen, and a preview of the
// flight.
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

// What a SkillJoystick needs to know about the skill that the player aims.
class IAimableSkill {
 public:
  virtual ~IAimableSkill() = default;
  // The speed of the thrown object at full strength, in world units per second.
  virtual float Force() const = 0;
  virtual float Gravity() const = 0;
  // The layers on which colliders stop the flight.
  virtual std::uint32_t LayerMask() const = 0;
  virtual const engine::SceneObject& SpawnPoint() const = 0;
  // Limits the aimed direction and strength to what the skill allows.
  virtual engine::Vector2 FilterInput(engine::Vector2 input) const = 0;
};

// Shows the first part of a flight as a row of points. If the flight ends within this part, also
// marks the spot where it ends.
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

// Appears while the player aims a skill, and raises ReleaseEvent when the player lets go. If the
// skill is destroyed meanwhile, the joystick disappears.
class SkillJoystick : public engine::Component,
                      public engine::IPointerDown,
                      public engine::IDrag,
                      public engine::IPointerUp {
 public:
  engine::Event<engine::Vector2> MoveEvent;
  engine::Event<engine::Vector2> ReleaseEvent;

  // Shows the joystick for this skill. The component has to implement IAimableSkill.
  void Enable(engine::Ref<engine::Component> aimable);
  // The aimed direction, with a length of at most 1.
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
