#pragma once

#include "game/items/screens/Workbench.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

namespace game {

class CardItem;
class EquipmentItem;

// Puts a card into a piece of equipment, or takes the one out that is in there.
class EnchanterPanel : public Workbench {
 public:
  // Asks first, for the price.
  void Disenchant();

  static void Describe(engine::Description<EnchanterPanel>& d);

 protected:
  void Awake() override;
  bool IsReady() const override { return true; }
  bool Takes(const Item&, std::string&) const override { return true; }
  void Show() override;
  // With a card in the equipment it takes that out, else it puts the other one in.
  Result TryWork() override;

 private:
  bool TakesCard(const Item& item, std::string& whyFalse) const;
  void OnEquipmentChanged(const std::shared_ptr<Item>& placed);
  void OnCardChanged(const std::shared_ptr<Item>& placed);
  EquipmentItem* Equipment() const;
  CardItem* Card() const;
  void ShowCard(const CardItem* card);

  engine::Ref<engine::SceneObject> disenchantButton;
  // Shines in the colour of the card's rarity.
  engine::Ref<engine::Image> circleImage;
  // How things come and go.
  engine::Ref<engine::Animator> animator;
};

}  // namespace game
