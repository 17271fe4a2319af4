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

// Base of all components, which give a scene object its behaviour. The engine calls the virtual
// functions. A subclass overrides those that it needs; the others cost nothing.
class Component : public Authored, public Tracked {
 public:
  Component();
  Component(const Component&) = delete;
  Component& operator=(const Component&) = delete;
  ~Component() override;

  SceneObject& Object() const { return *object; }
  engine::World& World() const;
  const Clock& Time() const;

  // A disabled component gets no Start, Update, LateUpdate or FixedStep. But it still gets Awake,
  // its routines go on, and it is still notified of triggers and contacts.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  // Whether the component is enabled, and its object and all parents are active.
  bool IsRunning() const;

  // Runs the routine until it first waits. Later frames continue it until it ends, is stopped, or
  // the object is deactivated.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle routine);
  void StopAllRoutines();

  // Removes only this component from its object, at the end of the frame.
  void Destroy();

 protected:
  // Called once when the component is added to its object, even if the object is inactive. The
  // fields that the JSON sets haven't been read yet.
  virtual void OnAttach() {}
  // Called once when the object is active for the first time. If several components are activated
  // together, Awake is called on all of them before OnEnable is called on the first.
  virtual void Awake() {}
  virtual void OnEnable() {}
  // Called once, before the first Update, LateUpdate or FixedStep.
  virtual void Start() {}
  virtual void OnDisable() {}
  // Called once when the component is destroyed, unless Awake was never called.
  virtual void OnDestroy() {}
  // Called when the program's window gains or loses the focus.
  virtual void OnFocus(bool /*focused*/) {}

  // Called when the object's sprite comes into the camera's view, and when it leaves.
  virtual void OnVisible() {}
  virtual void OnInvisible() {}

  // Called when a collider of this object and another collider begin or cease to overlap, if at
  // least one of the two is a trigger.
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}
  // Called when solid colliders begin or cease to touch.
  virtual void OnContactBegin(const Contact& /*contact*/) {}
  virtual void OnContactEnd(const Contact& /*contact*/) {}

  virtual void OnParentChanged() {}
  virtual void OnLayerChanged() {}

  // Decides the order in which Awake is called if several components are activated together: the
  // lowest number comes first.
  virtual int WakeOrder() const { return 0; }

 private:
  friend class Scene;
  friend class SceneObject;
  friend class Routines;

  // Called each frame. A subclass overrides only the functions that it needs. An override must
  // never call the version of this class, which tells the scene that the component doesn't need the
  // call.
  virtual void Update();
  virtual void LateUpdate();
  // Called before each physics step.
  virtual void FixedStep();

  enum Callback : std::uint8_t { Updating = 1, LateUpdating = 2, Stepping = 4 };

  SceneObject* object = nullptr;
  std::vector<std::shared_ptr<RunningRoutine>> routines;
  int classIndex = 0;
  bool enabled = true;
  bool awake = false;
  bool on = false;  // true between OnEnable and OnDisable
  bool started = false;
  bool destroying = false;
  // Both hold bits of Callback. "wanted": the callbacks that the scene has to call. "listed": the
  // callbacks for which this component is in a list of the scene.
  std::uint8_t wanted = Updating | LateUpdating | Stepping;
  std::uint8_t listed = 0;
};

}  // namespace engine
