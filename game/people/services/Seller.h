#pragma once

#include <memory>
#include <string>

#include "engine/object/Color.h"
#include "game/people/InteractAction.h"

namespace game {

class Shop;

// Sells what is in a shop.
class Seller : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<Seller>& d);

 protected:
  void Awake() override;

 private:
  std::string name = "Shop";  // the key of a text
  engine::Color color;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<Shop> shop;
  // Whether this one has a stock of their own. Others with the same shop sell from the same goods.
  bool createInstance = false;
  std::shared_ptr<Shop> shopInstance;
};

}  // namespace game
