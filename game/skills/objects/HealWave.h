#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {
class Collider;
}

namespace game {

// A wave that calls onTouch for each collider that it touches. It does so only for a moment, and
// stays visible a little longer. At the end it deactivates itself, which returns it to its pool.
class HealWave : public engine::Component {
 public:
  void Spawn(engine::Vector2 position, std::function<void(engine::Collider&)> onTouch);

  static void Describe(engine::Description<HealWave>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::Collider> collider;
  engine::AuthoredEvent<> spawnEvent;
  std::function<void(engine::Collider&)> onCollided;
};

}  // namespace game
