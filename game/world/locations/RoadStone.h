#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/Interaction.h"

namespace engine {
class Animator;
}

namespace game {

class Location;

// A checkpoint. When the hero dies or the game is restarted, the visit goes on at the road stone
// that was touched last. Touching one also lets the hero travel to the location from then on.
//
// Once that is possible, the location's main road stone is lit in every visit. All others are dark
// until the hero touches them again.
class RoadStone : public engine::Component, public IInitializable<Location&>, public ITouchable {
 public:
  // The point on the ground at which the hero arrives.
  engine::SceneObject& BottomPoint() const { return *bottomPoint; }
  bool IsVisited() const { return isVisited; }

  void Initialize(Location& location) override;
  void Touch(Player& player) override;
  void Untouch(Player&) override {}
  // Makes the stone dark, as if the hero had never touched it.
  void Rebind();

  static void Describe(engine::Description<RoadStone>& d);

 private:
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::SceneObject> bottomPoint;
  engine::AuthoredEvent<> onUnlock;
  engine::Ref<Location> currentLocation;
  bool isVisited = false;
};

}  // namespace game
