/*
 * Supplies the label and icon of a map stand, and opens the window found as IWorldMap on a click
 * or an interaction; if no such window is found, nothing happens.
 */
#include "game/world/maps/MapCaller.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(MapCaller);

IInteractable::Data MapCaller::InteractableData() const {
  return {Localize("ChangeLocation"), {1, 1, 1}, icon};
}

void MapCaller::OnClick() {
  if (auto* map = UserInterface::GetWindow<IWorldMap>()) map->Open();
}

void MapCaller::Describe(engine::Description<MapCaller>& d) {
  d.Field("icon", &MapCaller::icon).Method("OnClick", &MapCaller::OnClick);
}

}  // namespace game
