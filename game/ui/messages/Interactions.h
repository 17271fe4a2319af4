// Buttons for the things within the hero's reach that the hero can use.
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

// A button for one thing that the hero can use. Hidden while there is nothing to use.
class InteractTranslation : public engine::Component, public engine::IWorldButton {
 public:
  void Initialize(Player& newPlayer);
  void SetTranslation(IInteractable* newInteractable);
  void Interact();
  engine::SceneObject* WorldTarget() const override;
  // The hotkey uses the button with the highest urgency.
  int Urgency() const;

  static void Describe(engine::Description<InteractTranslation>& d);

 private:
  void UpdateVisuals();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<Player> player;
  // The same object as `interactable`. This reference becomes null when the object is destroyed,
  // and the plain pointer below doesn't. So check `shown` first.
  engine::Ref<engine::Component> shown;
  IInteractable* interactable = nullptr;
};

// Shows the most important things within the hero's reach, as many as there are buttons. Items that
// don't fit into the bag come last, so that they don't take a button from anything else.
//
// The hotkey doesn't simply use the first button: it first picks up items from the ground, then
// does what a quest asks for. So a player who uses only the hotkey misses neither items nor quest
// goals.
class InteractorUI : public engine::Component, public engine::IWorldButton {
 public:
  void Initialize(Player& player);
  // The hotkey calls this function.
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
