/*
 * Connects a way out of a location with the window in which the player chooses to leave.
 * Initialize notes the location that the passage belongs to, and Interact later hands it to the
 * window together with the destination and the arrival passage.
 */
#include "game/world/locations/LocationPassage.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/locations/Location.h"
#include "game/world/maps/LocationWindow.h"

namespace game {

ENGINE_CLASS(LocationPassage);

// Replaces only the location: Interact still takes passageId from passageData, so that id has to
// fit the replacing location.
engine::Ref<LocationAsset> LocationPassage::GetLocationAssetToLoad() const {
  return locationBaseToLoad ? locationBaseToLoad : passageData.locationAssetToLoad;
}

void LocationPassage::Initialize(Location& location) { currentLocationAsset = &location.Asset(); }

// One of the two destinations must be set, because the result is dereferenced here.
void LocationPassage::Interact() {
  UserInterface::GetWindow<LocationWindow>()->OpenPUW(*GetLocationAssetToLoad(),
                                                      currentLocationAsset, passageData.passageId);
}

IInteractable::Data LocationPassage::InteractableData() const {
  return {Localize("ChangeLocation"), {1, 1, 1}, icon};
}

// bottomPoint is Needed because BottomPoint() dereferences it without a check.
void LocationPassage::Describe(engine::Description<LocationPassage>& d) {
  d.Field("id", &LocationPassage::id)
      .Field("icon", &LocationPassage::icon)
      .Field("passageData", &LocationPassage::passageData)
      .Field("visualsType", &LocationPassage::visualsType)
      .Needed("bottomPoint", &LocationPassage::bottomPoint)
      .Field("locationBaseToLoad", &LocationPassage::locationBaseToLoad)
      .Method("OnClick", &LocationPassage::OnClick);
}

void PassageData::Describe(engine::Description<PassageData>& d) {
  d.Field("locationAssetToLoad", &PassageData::locationAssetToLoad)
      .Field("passageId", &PassageData::passageId);
}

}  // namespace game
