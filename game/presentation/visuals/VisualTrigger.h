#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

// Base class of components whose event starts a spawner.
class ISpawnerTrigger {
 public:
  virtual ~ISpawnerTrigger() = default;
  virtual engine::Event<>& Triggered() = 0;
};

// Raises an event when its position comes into view. Spawners use it to create enemies at that
// moment. The sprite on its object shows the position only in an editor, and is hidden in the game.
class VisualTrigger : public engine::Component, public ISpawnerTrigger {
 public:
  // Raised only when the object comes into view for the first time.
  engine::Event<> BecameVisibleStart;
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
