#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

// Implemented by components that react to water. Areas of water can overlap, so each of these
// components counts the areas in which it is.
class IWaterable {
 public:
  virtual ~IWaterable() = default;
  virtual void AddWaterCount() = 0;
  virtual void RemoveWaterCount() = 0;
};

// Turns the trigger of its object into an area of water.
class Water : public engine::Component {
 public:
  static void Describe(engine::Description<Water>&) {}

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
};

// Tells other components of its object, such as Walk, whether the object is in water.
class Waterable : public engine::Component, public IWaterable {
 public:
  void AddWaterCount() override { Count(1); }
  void RemoveWaterCount() override { Count(-1); }
  bool InWater() const { return inWater; }

  engine::Event<bool> Changed;

  static void Describe(engine::Description<Waterable>&) {}

 private:
  void Count(int change);

  int waterCount = 0;
  bool inWater = false;
};

}  // namespace game
