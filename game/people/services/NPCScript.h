#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

// Craft and Seller do nothing: those need a table of recipes and a shop, which a Crafter and a
// Seller have.
ENGINE_ENUM(NPCRole, int, Merchant, SharedStorage, Repair, Enchant, Upgrade, Downgrade, Disenchant,
            Craft, Map, InsertGems, Seller, Melter, PersonalStorage, Refine);

// Opens one of the panels beside the bag, or the map: a smith who repairs, an innkeeper with the
// key to one's chest.
class NPCScript : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<NPCScript>& d);

 private:
  std::string Name;  // the key of a text
  engine::Color NameColor;
  engine::Ref<engine::Sprite> Icon;
  NPCRole Role = NPCRole::Merchant;
  // Instead of a role: the name of any panel beside the bag.
  std::string Panel;
};

}  // namespace game
