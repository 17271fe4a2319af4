/*
 * Turns the settings of an NPC into the panel or window that its button opens. A panel name from
 * content wins, then the name that belongs to the role, and last the world map, which isn't a
 * panel next to the bag and is therefore fetched from UserInterface.
 */
#include "game/people/services/NPCScript.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/world/maps/MapCaller.h"

namespace game {

ENGINE_CLASS(NPCScript);

namespace {

// Returns the name of the panel that this role opens, or null if the role has none.
const char* PanelOf(NPCRole role) {
  switch (role) {
    case NPCRole::Merchant:
      return "MerchantPanel";
    case NPCRole::SharedStorage:
      return "SharedStoragePanel";
    case NPCRole::Repair:
      return "RepairPanel";
    case NPCRole::Enchant:
      return "EnchantPanel_NEW";
    case NPCRole::Upgrade:
      return "UpgradePanel";
    case NPCRole::Downgrade:
      return "DowngradePanel";
    case NPCRole::Disenchant:
      return "DisenchantPanel";
    case NPCRole::InsertGems:
      return "GemInsertionPanel";
    case NPCRole::Melter:
      return "MeltPanel";
    case NPCRole::PersonalStorage:
      return "PersonalStoragePanel";
    case NPCRole::Refine:
      return "RefinementPanel";
    // Craft, Seller and Map end here. Interact handles Map itself and does nothing for the other
    // two.
    default:
      return nullptr;
  }
}

}  // namespace

void NPCScript::Describe(engine::Description<NPCScript>& d) {
  d.Needed("Name", &NPCScript::Name)
      .NamesText()
      .Field("NameColor", &NPCScript::NameColor)
      .Field("Icon", &NPCScript::Icon)
      .Field("Role", &NPCScript::Role)
      .Field("Panel", &NPCScript::Panel);
}

IInteractable::Data NPCScript::InteractableData() const {
  return {Localize(Name), NameColor, Icon};
}

void NPCScript::Interact(Player&) {
  // With an empty Panel, the role Repair gives "RepairPanel", while Map gives null and goes on to
  // the next branch. A Panel that is set is never null here, so it hides even the role Map.
  if (const char* panel = Panel.empty() ? PanelOf(Role) : Panel.c_str()) {
    CharCanvasManager::Instance()->OpenPanel(panel);
  } else if (Role == NPCRole::Map) {
    if (auto* map = UserInterface::GetWindow<IWorldMap>()) map->Open();
  }
}

}  // namespace game
