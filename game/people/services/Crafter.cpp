/*
 * Opens the crafting panel when the player picks this service of an NPC. The table is handed over
 * on each opening, so one panel can serve crafters with different recipes. Interact uses
 * craftTable unchecked, so content has to set it.
 */
#include "game/people/services/Crafter.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/trade/benches/CraftingUI.h"
#include "game/trade/recipes/Table.h"
#include "game/ui/character/CharCanvasManager.h"

namespace game {

ENGINE_CLASS(Crafter);

void Crafter::Describe(engine::Description<Crafter>& d) {
  d.Field("name", &Crafter::name)
      .NamesText()
      .Field("color", &Crafter::color)
      .Field("icon", &Crafter::icon)
      .Needed("craftTable", &Crafter::craftTable);
}

IInteractable::Data Crafter::InteractableData() const { return {Localize(name), color, icon}; }

void Crafter::Interact(Player&) {
  CharCanvasManager::Instance()->OpenPanel<CraftingUI>("CraftPanel").Open(*craftTable);
}

}  // namespace game
