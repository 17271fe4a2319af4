#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

// Wakes a spawner.
class ISpawnerTrigger {
 public:
  virtual ~ISpawnerTrigger() = default;
  virtual engine::Event<>& Triggered() = 0;
};

// Tells when its place comes into view: enemies wait for that. The marker, the sprite on its
// object, is seen only while a location is being built.
class VisualTrigger : public engine::Component, public ISpawnerTrigger {
 public:
  engine::Event<> BecameVisibleStart;  // only the first time
  engine::Event<> BecameVisible;
  engine::Event<> BecameInvisible;
  engine::Event<>& Triggered() override { return BecameVisible; }

  static void Describe(engine::Description<VisualTrigger>&) {}

 protected:
  void OnVisible() override;
  void OnInvisible() override;

 private:
  bool startCalled = false;
};

}  // namespace game
