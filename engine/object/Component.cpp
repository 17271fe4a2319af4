/*
 * Implements the parts of a component that need its scene or world. Enabling and disabling go
 * through the scene, while destruction only queues the component there. The default callbacks
 * withdraw themselves from the calls that the scene has to make.
 */
#include "engine/object/Component.h"

#include "engine/object/Log.h"
#include "engine/object/Scene.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

engine::World& Component::World() const { return object->Scene().World(); }
const Clock& Component::Time() const { return World().clock; }

bool Component::IsRunning() const { return enabled && object->IsActive(); }

void Component::SetEnabled(bool on_) {
  if (enabled == on_) return;
  enabled = on_;
  // Without an object, before Awake, or while the object is inactive, only the flag changes.
  if (!object || !awake || !object->IsActive()) return;
  Scene& scene = object->Scene();
  if (enabled) {
    scene.Enable(*this);
  } else {
    scene.Disable(*this);
  }
}

void Component::Update() {
  // Runs when a subclass has no override; clearing the bit makes this first call the last.
  wanted &= static_cast<std::uint8_t>(~Updating);
  object->Scene().listsDirty = true;
}

void Component::LateUpdate() {
  wanted &= static_cast<std::uint8_t>(~LateUpdating);
  object->Scene().listsDirty = true;
}

void Component::FixedStep() {
  wanted &= static_cast<std::uint8_t>(~Stepping);
  object->Scene().listsDirty = true;
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (object->IsActive()) return World().routines.Start(*this, std::move(routine));
  LogError("a routine was started on \"" + object->name + "\", which is not active; it won't run");
  return {};
}

void Component::StopRoutine(RoutineHandle routine) { routine.Stop(); }

void Component::StopAllRoutines() {
  // Empty the list before stopping the routines. Stopping them runs destructors, which may stop or
  // start other routines.
  for (const auto& routine : std::exchange(routines, {})) Routines::Stop(routine);
}

void Component::Destroy() {
  // A second call must not queue the component twice.
  if (destroying) return;
  destroying = true;
  object->Scene().endingComponents.push_back(this);
}

}  // namespace engine
