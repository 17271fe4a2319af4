#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class Player;

// A companion that doesn't fight. It floats after its owner, faces the direction of its flight, and
// stops close to the owner. No content file (JSON) uses it at present.
class PeacefulPet : public engine::Component {
 public:
  void Initialize(Player& newOwner);

  static void Describe(engine::Description<PeacefulPet>& d);

 protected:
  void FixedStep() override;

 private:
  engine::Vector2 WantedVelocity() const;

  float movementSpeed = 150;
  float stopRadius = 20;
  engine::Vector2 targetOffset;  // where it hovers, relative to the owner
  engine::Ref<engine::Body> body;
  engine::AuthoredEvent<float> horizontalVelocityEvent;
  engine::Ref<Player> owner;
  bool facingRight = true;
};

}  // namespace game
