// Buttons for what the player can use where it stands.
#pragma once

#include <vector>

#include "engine/canvas/WorldButton.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class IInteractable;
class Player;
class Toucher;

// Shows one thing that can be used, and uses it when it is tapped. Hidden without one.
class InteractTranslation : public engine::Component, public engine::IWorldButton {
 public:
  void Initialize(Player& newPlayer);
  void SetTranslation(IInteractable* newInteractable);
  void Interact();
  engine::SceneObject* WorldTarget() const override;
  // The most urgent is what keys use.
  int Urgency() const;

  static void Describe(engine::Description<InteractTranslation>& d);

 private:
  void UpdateVisuals();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<Player> player;
  engine::Ref<engine::Component> shown;  // the one that the interactable is
  IInteractable* interactable = nullptr;
};

// The most important ones within reach, as many as there are buttons; what finds no room in the bag
// comes last, and takes no other's button. Keys take what lies there, then do what a quest asks
// for, before they use the first: nobody leaves without it.
class InteractorUI : public engine::Component, public engine::IWorldButton {
 public:
  void Initialize(Player& player);
  // By a key.
  void Use() { ForKeys().Interact(); }
  engine::SceneObject* WorldTarget() const override { return ForKeys().WorldTarget(); }

  static void Describe(engine::Description<InteractorUI>& d);

 private:
  void UpdateUI();
  InteractTranslation& ForKeys() const;

  std::vector<engine::Ref<InteractTranslation>> translations;
  engine::Ref<Player> player;
  engine::Ref<Toucher> toucher;
};

}  // namespace game
