#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// Opens the map of the world. UserInterface::GetWindow finds the window by this interface, so that
// callers needn't know MapUI.
class IWorldMap {
 public:
  virtual ~IWorldMap() = default;
  virtual void Open() = 0;
};

// A stand in a town at which the player can open the map of the world.
class MapCaller : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 100; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player&) override { OnClick(); }
  void OnClick();

  static void Describe(engine::Description<MapCaller>& d);

 private:
  engine::Ref<engine::Sprite> icon;
};

}  // namespace game
