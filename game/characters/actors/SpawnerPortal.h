#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/foundation/Timer.h"

namespace game {

// A portal through which monsters or other characters arrive. A moment after the portal has opened,
// it calls a function that creates them. Then it closes.
class SpawnerPortal : public engine::Component {
 public:
  // Opens the portal. Does nothing if it is already open.
  void Initialize(std::function<void()> spawnAction);

  static void Describe(engine::Description<SpawnerPortal>& d);

 protected:
  void Update() override;

 private:
  // When to call spawnAction and when to close, in seconds after the portal has opened.
  float spawnIn = 1.5f;
  float disableIn = 2;
  engine::AuthoredEvent<> startEvent;
  engine::AuthoredEvent<> spawnEvent;
  engine::AuthoredEvent<> endEvent;

  bool initialized = false;
  std::function<void()> onSpawn;
  Timer spawnTimer;
  Timer disableTimer;
};

}  // namespace game
