#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// The window with the map of the world. Whoever wants to open it finds it by this.
class IWorldMap {
 public:
  virtual ~IWorldMap() = default;
  virtual void Open() = 0;
};

// A stand with the map, in the streets.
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
