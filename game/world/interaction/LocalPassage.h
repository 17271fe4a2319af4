#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// Leads to another such passage of the same place, behind a black screen.
class LocalPassage : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 100; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  engine::AuthoredEvent<> InteractedEvent;

  static void Describe(engine::Description<LocalPassage>& d);

 protected:
  void OnDestroy() override;

 private:
  void Carry(Player& player);

  engine::Ref<engine::Sprite> icon;
  engine::Ref<LocalPassage> otherPassage;
  engine::Ref<engine::SceneObject> bottomPoint;
};

}  // namespace game
