#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/foundation/Timer.h"

namespace game {

// Opens, lets somebody out after a moment, and closes. Whoever calls fighters from elsewhere makes
// one and says what is to come.
class SpawnerPortal : public engine::Component {
 public:
  // One that is open already goes on with what it has.
  void Initialize(std::function<void()> spawnAction);

  static void Describe(engine::Description<SpawnerPortal>& d);

 protected:
  void Update() override;

 private:
  float spawnIn = 1.5f;  // seconds from opening it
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
