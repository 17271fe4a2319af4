#pragma once

#include <string>

#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

class Table;

// Lets the player craft items by the recipes of a table.
class Crafter : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<Crafter>& d);

 private:
  std::string name = "Craft";  // localization key of the button in the NPC's window
  engine::Color color;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<Table> craftTable;
};

}  // namespace game
