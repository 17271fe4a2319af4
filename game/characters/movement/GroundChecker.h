#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"

namespace game {

// Something that is true or false, and tells when that changes.
class IBoolGiver {
 public:
  virtual ~IBoolGiver() = default;
  virtual bool Value() const = 0;
  engine::Event<bool> Changed;
};

// Feels for ground under the collider of its object, when asked: with a flat box below it that is
// a little narrower, so that walls don't count.
class GroundChecker : public engine::Component {
 public:
  bool CheckGrounded() const;
  // The middle of the box.
  engine::Vector2 GetWorldPosition() const;
  engine::Vector2 Size() const { return size; }

  static void Describe(engine::Description<GroundChecker>& d);

 protected:
  // Before characters, who ask it when they wake.
  int WakeOrder() const override { return -110; }
  void Awake() override;

 private:
  float thickness = 1;
  float offset = 0.5f;  // between the collider and the box
  engine::Vector2 center;
  engine::Vector2 size;
};

// Feels for ground in every physics step.
class AutomaticGroundChecker : public GroundChecker, public IBoolGiver {
 public:
  bool Value() const override { return value; }
  // On landing only.
  engine::Event<> ChangedTrueEvent;

  static void Describe(engine::Description<AutomaticGroundChecker>& d);

 protected:
  void FixedStep() override;

 private:
  bool value = false;
};

}  // namespace game
