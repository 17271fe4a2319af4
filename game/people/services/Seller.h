#pragma once

#include <memory>
#include <string>

#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

class Shop;

// Opens the window of a shop.
class Seller : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<Seller>& d);

 protected:
  void Awake() override;

 private:
  std::string name = "Shop";  // localization key of the button in the NPC's window
  engine::Color color;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<Shop> shop;
  // Whether this seller has a stock of its own. Otherwise it shares the stock with all sellers that
  // refer to the same shop.
  bool createInstance = false;
  std::shared_ptr<Shop> shopInstance;
};

}  // namespace game
