#pragma once

#include "game/items/screens/Workbench.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace game {

class CardItem;
class EquipmentItem;

// A workbench that inserts a card into a piece of equipment, or extracts the card that the
// equipment already has.
class EnchanterPanel : public Workbench {
 public:
  // Opens a window that names the price, and extracts the card once the player agrees.
  void Disenchant();

  static void Describe(engine::Description<EnchanterPanel>& d);

 protected:
  void Awake() override;
  bool IsReady() const override { return true; }
  bool Takes(const Item&, std::string&) const override { return true; }
  void Show() override;
  // Extracts the card of the equipment if it has one, and inserts the placed card otherwise.
  Result TryWork() override;

 private:
  bool TakesCard(const Item& item, std::string& whyFalse) const;
  void OnEquipmentChanged(const std::shared_ptr<Item>& placed);
  void OnCardChanged(const std::shared_ptr<Item>& placed);
  EquipmentItem* Equipment() const;
  CardItem* Card() const;
  void ShowCard(const CardItem* card);

  engine::Ref<engine::SceneObject> disenchantButton;
  // Takes on the color of the card's rarity.
  engine::Ref<engine::Image> circleImage;
  // Plays the animations in which equipment and cards appear and disappear.
  engine::Ref<engine::Animator> animator;
};

}  // namespace game
