/*
 * Turns a drag on the joystick into a launch velocity and previews the flight. An accepted drag
 * goes from OnDrag to UpdateMove, where the skill filters the push, the drawer redraws the path
 * and MoveEvent passes the input on. Lifting the finger raises ReleaseEvent with the last filtered
 * input and deactivates the object, and OnDisable then resets the state.
 */
#include "game/ui/skills/Aiming.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Gravity.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/ui/controls/MoveControls.h"

namespace game {
namespace {

constexpr float secondsBetweenPoints = 0.025f;

}  // namespace

ENGINE_CLASS(TrajectoryDrawer);
ENGINE_CLASS(SkillJoystick);

void TrajectoryDrawer::Describe(engine::Description<TrajectoryDrawer>& d) {
  d.Needed("pointTemplate", &TrajectoryDrawer::pointTemplate)
      .Needed("hitPointTemplate", &TrajectoryDrawer::hitPointTemplate)
      .Field("pointAmount", &TrajectoryDrawer::pointAmount);
}

void TrajectoryDrawer::Initialize() {
  // The exchange sets the flag and returns its old value, so the markers are created once and
  // later calls to Draw reuse them.
  if (std::exchange(initialized, true)) return;
  auto create = [this](const engine::Template& marker) {
    return engine::Ref(&marker.CreateAt(Object().Position(), &Object()));
  };
  for (int i = 0; i < pointAmount; ++i) points.push_back(create(*pointTemplate));
  hitPoint = create(*hitPointTemplate);
}

engine::Vector2 TrajectoryDrawer::GetPointPosition(const engine::SceneObject& spawnPoint,
                                                   engine::Vector2 velocity, float gravityScale,
                                                   float time) {
  engine::Vector2 pull{0, engine::gravity * gravityScale};
  // Start plus v * t plus a * t * t / 2. With a velocity of {4, 6}, a pull of {0, -10} and a time
  // of 0.5, the offset is {2, 3 - 1.25}, which is {2, 1.75}.
  return spawnPoint.Position() + velocity * time + pull * (time * time / 2);
}

void TrajectoryDrawer::Draw(const engine::SceneObject& spawnPoint, engine::Vector2 velocity,
                            float gravityScale, std::uint32_t layerMask) {
  Initialize();
  // The new flight may end earlier than the last one, and its unused points must not stay visible.
  Clear();
  auto& physics = World().Get<engine::Physics>();
  engine::Vector2 from = spawnPoint.Position();
  float time = 0;
  for (auto& point : points) {
    time += secondsBetweenPoints;
    engine::Vector2 to = GetPointPosition(spawnPoint, velocity, gravityScale, time);
    // Tests the whole stretch since the previous point, so that a collider between two points is
    // found too. The default 10 points cover the first 0.25 seconds.
    auto hits = physics.LineCast(from, to, layerMask);
    engine::SceneObject& marker = hits.empty() ? *point : *hitPoint;
    marker.SetPosition(hits.empty() ? to : hits.front().point);
    marker.SetActive(true);
    if (!hits.empty()) return;
    from = to;
  }
}

void TrajectoryDrawer::Clear() {
  if (!initialized) return;
  for (auto& point : points) point->SetActive(false);
  hitPoint->SetActive(false);
}

void SkillJoystick::Describe(engine::Description<SkillJoystick>& d) {
  d.Needed("interactZone", &SkillJoystick::interactZone)
      .Field("handler", &SkillJoystick::handler)
      .Field("trajectoryDrawer", &SkillJoystick::trajectoryDrawer);
}

void SkillJoystick::Enable(engine::Ref<engine::Component> aimable) {
  skill = aimable;
  Object().SetActive(true);
}

void SkillJoystick::OnPointerDown(const engine::PointerEvent& event) {
  touched = true;
  finger = event.pointer;
  OnDrag(event);
}

void SkillJoystick::OnDrag(const engine::PointerEvent& event) {
  if (touched && event.pointer == finger) UpdateMove(PushKnob(*interactZone, *handler, event));
}

void SkillJoystick::UpdateMove(engine::Vector2 push) {
  auto* aimed = dynamic_cast<IAimableSkill*>(skill.Get());
  // The cast gives null for an empty reference as well as for a component that doesn't implement
  // IAimableSkill.
  if (!aimed) return Object().SetActive(false);
  input = aimed->FilterInput(push);
  trajectoryDrawer->Draw(aimed->SpawnPoint(), input * aimed->Force(), aimed->Gravity(),
                         aimed->LayerMask());
  MoveEvent(input);
}

void SkillJoystick::OnPointerUp(const engine::PointerEvent& event) {
  if (!touched || event.pointer != finger) return;
  touched = false;
  // Must come before the deactivation, because OnDisable calls LetGo, which sets the input to
  // zero.
  ReleaseEvent(input);
  Object().SetActive(false);
}

void SkillJoystick::LetGo() {
  touched = false;
  input = {};
  if (trajectoryDrawer) trajectoryDrawer->Clear();
  if (handler) handler->SetAnchoredPosition({});
}

}  // namespace game
