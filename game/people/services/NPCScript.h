#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

// What an NPCScript opens. The roles Craft and Seller do nothing: use the components Crafter and
// Seller for them, which refer to recipes and to a shop.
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
  std::string Name;  // localization key of the button
  engine::Color NameColor;
  engine::Ref<engine::Sprite> Icon;
  NPCRole Role = NPCRole::Merchant;
  // The name of any panel next to the bag. If this is set, it counts instead of Role.
  std::string Panel;
};

}  // namespace game
