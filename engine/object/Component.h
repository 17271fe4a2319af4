#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/object/Authored.h"
#include "engine/object/Tracked.h"

namespace engine {

class Clock;
class Collider;
class Routine;
class RoutineHandle;
class SceneObject;
class World;
struct Contact;
struct RunningRoutine;

// What gives a scene object its behaviour. The engine calls the virtual functions; a class
// overrides those it needs, and costs nothing for the others.
class Component : public Authored, public Tracked {
 public:
  Component();
  Component(const Component&) = delete;
  Component& operator=(const Component&) = delete;
  ~Component() override;

  SceneObject& Object() const { return *object; }
  engine::World& World() const;
  const Clock& Time() const;

  // A component that is off gets no updates. Its routines go on, and it still wakes.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  // Enabled on an object that is active, with all its parents.
  bool IsRunning() const;

  // Runs the routine to its first wait, then on from there until it ends, is stopped, or the
  // object is deactivated.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle routine);
  void StopAllRoutines();

  // Takes just this component away at the end of the frame.
  void Destroy();

 protected:
  // Once, when the component joins its object, awake or not. Its fields are still to be read.
  virtual void OnAttach() {}
  // Once, when the object is first active. All components that one call activates wake before
  // any of them is enabled.
  virtual void Awake() {}
  virtual void OnEnable() {}
  // Once, before the first update or physics step.
  virtual void Start() {}
  virtual void OnDisable() {}
  // Once, if it ever woke.
  virtual void OnDestroy() {}
  // The program's window gained or lost the focus.
  virtual void OnFocus(bool /*focused*/) {}

  // The object's picture came into the camera's view, or left it.
  virtual void OnVisible() {}
  virtual void OnInvisible() {}

  // A trigger of this object, or another's trigger on this object, began or ended to overlap.
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}
  // Solid contact.
  virtual void OnContactBegin(const Contact& /*contact*/) {}
  virtual void OnContactEnd(const Contact& /*contact*/) {}

  virtual void OnParentChanged() {}
  virtual void OnLayerChanged() {}

  // Lower wakes earlier within one activation.
  virtual int WakeOrder() const { return 0; }

 private:
  friend class Scene;
  friend class SceneObject;
  friend class Routines;

  // To be overridden, never to be called: these here end the calls of a class that has none.
  virtual void Update();
  virtual void LateUpdate();
  // Before each physics step.
  virtual void FixedStep();

  enum Callback : std::uint8_t { Updating = 1, LateUpdating = 2, Stepping = 4 };

  SceneObject* object = nullptr;
  std::vector<std::shared_ptr<RunningRoutine>> routines;
  int classIndex = 0;
  bool enabled = true;
  bool awake = false;
  bool on = false;  // between OnEnable and OnDisable
  bool started = false;
  bool destroying = false;
  std::uint8_t wanted = Updating | LateUpdating | Stepping;
  std::uint8_t listed = 0;  // in which of the scene's lists it stands
};

}  // namespace engine
