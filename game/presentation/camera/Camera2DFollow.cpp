/*
 * Moves the object that carries the camera by one damped step per Update towards the last entry of
 * a target list. Update picks the target, adds the look-ahead offset, smooths each axis with
 * SmoothDamp and passes the result through KeepInLimit. Initialize empties both lists and
 * publishes the instance that CameraTargetOverrider looks up, so other targets and limits have to
 * be added after it.
 */
#include "game/presentation/camera/Camera2DFollow.h"

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/camera/SmoothDamp.h"

namespace game {

ENGINE_CLASS(Camera2DFollow);
ENGINE_CLASS(CameraTargetOverrider);

namespace {

constexpr float maxSpeed = 1000;
constexpr float limitMargin = 16;
constexpr float verticalDamping = 1.5f;

}  // namespace

void Camera2DFollow::Initialize(engine::SceneObject& followed) {
  BecomeInstance();
  player = &followed;
  // The player is the oldest entry, so the camera returns to it once the targets added later are
  // gone.
  targets = {player};
  limits.clear();
  lookAhead = SaveSystem::Settings().GetInt("LookAhead", 0) != 0;
  TeleportToPlayer();
}

void Camera2DFollow::RemoveTarget(const engine::SceneObject& target) {
  // Erases one entry only. AddTarget accepts duplicates, so an object that was added twice stays a
  // target until it is removed twice.
  auto found = std::find(targets.begin(), targets.end(), &target);
  if (found != targets.end()) targets.erase(found);
}

engine::SceneObject* Camera2DFollow::Target() const {
  return targets.empty() ? nullptr : targets.back().Get();
}

void Camera2DFollow::TeleportToPlayer() {
  // Jumps without damping and without looking at the limits, which are applied again by the next
  // Update that has a target.
  if (player) Object().SetPosition(player->Position());
}

void Camera2DFollow::SetLimit(const Limit& limit) {
  // Removing an equal limit first prevents duplicates and moves a limit that is set again to the
  // end of the list, where it takes effect.
  RemoveLimit(limit);
  limits.push_back(limit);
}

void Camera2DFollow::RemoveLimit(const Limit& limit) { std::erase(limits, limit); }

void Camera2DFollow::SetLookAhead(bool on) {
  lookAhead = on;
  // Update writes the offset only while look-ahead is on, so without this reset the last offset
  // would stay.
  if (!on) lookAheadPos = 0;
}

void Camera2DFollow::Update() {
  // A reference that has become null is dropped here, which hands control to the target added
  // before it.
  std::erase_if(targets, [](const auto& target) { return !target; });
  const engine::SceneObject* target = Target();
  if (!target) return;
  if (lookAhead) lookAheadPos = target->LocalScale().x >= 0 ? lookAheadFactor : -lookAheadFactor;

  engine::Vector2 position = Object().Position();
  engine::Vector2 wanted = target->DrawnPosition() + engine::Vector2{lookAheadPos, 0};
  float delta = Time().RealDelta();
  position.x = SmoothDamp(position.x, wanted.x, currentVelocity.x, damping, maxSpeed, delta);
  position.y = SmoothDamp(position.y, wanted.y, currentVelocity.y, damping * verticalDamping,
                          maxSpeed, delta);
  // The limited position is also where the next Update starts smoothing, since no other copy is
  // kept.
  Object().SetPosition(KeepInLimit(position));
}

engine::Vector2 Camera2DFollow::KeepInLimit(engine::Vector2 position) const {
  if (limits.empty()) return position;
  const Limit& limit = limits.back();
  float height = camera->halfHeight + limitMargin;
  // With halfHeight 90 and aspect 2, width is 180 + 16 = 196. Limits from 0 to 1000 then keep x
  // between 196 and 804. Limits from 0 to 300 would give 196 to 104, so x becomes their middle,
  // 150.
  float width = camera->halfHeight * camera->Aspect() + limitMargin;
  // If the allowed area is smaller than the view, center the view on that area.
  auto keep = [](float value, float min, float max) {
    return min > max ? (min + max) / 2 : std::clamp(value, min, max);
  };
  return {keep(position.x, limit.MinX + width, limit.MaxX - width),
          keep(position.y, limit.MinY + height, limit.MaxY - height)};
}

void CameraTargetOverrider::AddTarget() {
  if (auto* follow = Camera2DFollow::Instance()) follow->AddTarget(Object());
}

void CameraTargetOverrider::RemoveTarget() {
  if (auto* follow = Camera2DFollow::Instance()) follow->RemoveTarget(Object());
}

void CameraTargetOverrider::Describe(engine::Description<CameraTargetOverrider>& d) {
  d.Method("AddTarget", &CameraTargetOverrider::AddTarget)
      .Method("RemoveTarget", &CameraTargetOverrider::RemoveTarget);
}

void Camera2DFollow::Describe(engine::Description<Camera2DFollow>& d) {
  d.Needed("camera", &Camera2DFollow::camera)
      .Field("damping", &Camera2DFollow::damping)
      .Field("lookAheadFactor", &Camera2DFollow::lookAheadFactor);
}

void Limit::Describe(engine::Description<Limit>& d) {
  d.Field("MinX", &Limit::MinX)
      .Field("MaxX", &Limit::MaxX)
      .Field("MinY", &Limit::MinY)
      .Field("MaxY", &Limit::MaxY);
}

}  // namespace game
