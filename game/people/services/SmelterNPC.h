#pragma once

#include "engine/content/Template.h"
#include "game/people/InteractAction.h"

namespace game {

// Lets the player melt items, and shows a fire effect after each melting.
class SmelterNPC : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<SmelterNPC>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMelted();

  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Template> fireReference;
  engine::Ref<engine::SceneObject> spawnPoint;
  engine::Ref<engine::SceneObject> meltedEffect;  // the fire effect; null once it has burnt down
};

}  // namespace game
