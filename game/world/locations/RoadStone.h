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

// The stone that one travels to. It wakes at the first touch, and the character can come back to
// its location from then on. Further ones wake anew each time one comes. Where the last was
// touched, an interrupted visit goes on.
class RoadStone : public engine::Component, public IInitializable<Location&>, public ITouchable {
 public:
  // On the ground, where the player arrives.
  engine::SceneObject& BottomPoint() const { return *bottomPoint; }
  bool IsVisited() const { return isVisited; }

  void Initialize(Location& location) override;
  void Touch(Player& player) override;
  void Untouch(Player&) override {}
  // As if nobody had touched it.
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
