#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

// The service that an NPCScript opens. The roles Craft and Seller do nothing: these services need a
// table of recipes or a shop, so they have components of their own, Crafter and Seller.
ENGINE_ENUM(NPCRole, int, Merchant, SharedStorage, Repair, Enchant, Upgrade, Downgrade, Disenchant,
            Craft, Map, InsertGems, Seller, Melter, PersonalStorage, Refine);

// Opens the world map or one of the panels that appear next to the bag, for example the panel for
// repairs or the player's storage.
class NPCScript : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<NPCScript>& d);

 private:
  std::string Name;  // localization key of the button in the NPC's window
  engine::Color NameColor;
  engine::Ref<engine::Sprite> Icon;
  NPCRole Role = NPCRole::Merchant;
  // The name of a panel that appears next to the bag. If this is set, Role is ignored.
  std::string Panel;
};

}  // namespace game
