#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/ILocation.h"

namespace engine {
class Body;
}

namespace game {

// A spark that falls until it touches the ground, and then calls onLanding with its position. If it
// never touches the ground, it disappears after a while and doesn't call onLanding.
class FlyingSpark : public LocationPoolable {
 public:
  FlyingSpark& SetPosition(engine::Vector2 position);
  void Initialize(engine::Vector2 velocity, std::function<void(engine::Vector2)> onLanding);

  static void Describe(engine::Description<FlyingSpark>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  engine::Ref<engine::Body> body;
  float despawnDelay = 0;
  engine::AuthoredEvent<> startEvent;
  engine::AuthoredEvent<> endEvent;

  std::function<void(engine::Vector2)> callback;
  float secondsLeft = 0;
};

}  // namespace game
