/*
 * Lights a road stone and reports it to the LocationManager. Touch has no effect before Initialize
 * has set the location. Each later touch rests at the stone, but only the one that lights it
 * unlocks travel, plays the animation and raises onUnlock.
 */
#include "game/world/locations/RoadStone.h"

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(RoadStone);

void RoadStone::Initialize(Location& location) {
  currentLocation = &location;
  isVisited = location.RoadStone() == this && location.CanBeTeleportedTo();
  if (isVisited) animator->Play("Active");
}

void RoadStone::Touch(Player&) {
  if (!currentLocation) return;
  LocationManager::Instance()->RestAt(*this);
  if (isVisited) return;
  isVisited = true;
  LocationManager::Instance()->UnlockLocationTeleportation(currentLocation->Asset(), true);
  animator->Play("Activating");
  onUnlock();
}

// Keeps currentLocation, so the next Touch lights the stone again.
void RoadStone::Rebind() {
  animator->Rebind();
  isVisited = false;
}

void RoadStone::Describe(engine::Description<RoadStone>& d) {
  d.Needed("animator", &RoadStone::animator)
      .Needed("bottomPoint", &RoadStone::bottomPoint)
      .Field("onUnlock", &RoadStone::onUnlock);
}

}  // namespace game
