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

// A checkpoint. After the hero's death or a restart of the game, the hero comes back to the road
// stone that it touched last. Touching any road stone also lets the hero travel to its location
// from then on.
//
// The main road stone of a location is lit as soon as the hero may travel there. All others are
// dark again each time the location is loaded, until the hero touches them.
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
