#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/IPlace.h"

namespace engine {
class Body;
}

namespace game {

// Thrown, it falls and bounces until it first touches the ground, and tells where that was. One
// that falls past the ground is gone after a while without a word.
class FlyingSpark : public PlacePoolable {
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
