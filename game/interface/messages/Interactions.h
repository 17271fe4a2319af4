// Buttons for what the player can use where it stands.
#pragma once

#include <vector>

#include "engine/canvas/PickUp.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class IInteractable;
class Player;

// Shows one thing that can be used, and uses it when it is tapped. Hidden without one.
class InteractTranslation : public engine::Component, public engine::IPickUp {
 public:
  void Initialize(Player& newPlayer);
  void SetTranslation(IInteractable* newInteractable);
  void Interact();
  bool IsPickUp() const override;

  static void Describe(engine::Description<InteractTranslation>& d);

 private:
  void UpdateVisuals();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<Player> player;
  engine::Ref<engine::Component> shown;  // the one that the interactable is
  IInteractable* interactable = nullptr;
};

// The most important ones within reach, as many as there are buttons.
class InteractorUI : public engine::Component {
 public:
  void Initialize(Player& player);

  static void Describe(engine::Description<InteractorUI>& d);

 private:
  void UpdateUI(const std::vector<IInteractable*>& interactables);

  std::vector<engine::Ref<InteractTranslation>> translations;
};

}  // namespace game
