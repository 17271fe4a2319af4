#pragma once

#include <string>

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
  // Null when there is none.
  const LocalPassage* Other() const;

  engine::AuthoredEvent<> InteractedEvent;

  static void Describe(engine::Description<LocalPassage>& d);

 private:
  void Carry(Player& player);

  engine::Ref<engine::Sprite> icon;
  engine::Ref<LocalPassage> otherPassage;
  // In place of that, where one of the two lies in a piece that is put there later: both have it.
  std::string pair;
  engine::Ref<engine::SceneObject> bottomPoint;
};

}  // namespace game
