#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

// Whatever minds that it gets wet. Waters may overlap, so it counts them.
class IWaterable {
 public:
  virtual ~IWaterable() = default;
  virtual void AddWaterCount() = 0;
  virtual void RemoveWaterCount() = 0;
};

// Makes a trigger a piece of water.
class Water : public engine::Component {
 public:
  static void Describe(engine::Description<Water>&) {}

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
};

// Knows whether its object is in water.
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
