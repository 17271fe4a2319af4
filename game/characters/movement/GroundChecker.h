#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"

namespace game {

// A value that is true or false, with an event for its changes.
class IBoolGiver {
 public:
  virtual ~IBoolGiver() = default;
  virtual bool Value() const = 0;
  engine::Event<bool> Changed;
};

// Finds out whether there is ground right below the collider of its object. For this it searches a
// flat box that is a little narrower than the collider, so that walls don't count as ground.
class GroundChecker : public engine::Component {
 public:
  bool CheckGrounded() const;
  // The center of the box.
  engine::Vector2 GetWorldPosition() const;
  engine::Vector2 Size() const { return size; }

  static void Describe(engine::Description<GroundChecker>& d);

 protected:
  // Characters use this component in their Awake, so its own Awake has to run earlier.
  int WakeOrder() const override { return -110; }
  void Awake() override;

 private:
  float thickness = 1;
  float offset = 0.5f;  // distance between the collider and the box
  engine::Vector2 center;
  engine::Vector2 size;
};

// Checks for ground in every physics step, and raises events for changes.
class AutomaticGroundChecker : public GroundChecker, public IBoolGiver {
 public:
  bool Value() const override { return value; }
  // Raised only on landing.
  engine::Event<> ChangedTrueEvent;

  static void Describe(engine::Description<AutomaticGroundChecker>& d);

 protected:
  void FixedStep() override;

 private:
  bool value = false;
};

}  // namespace game
