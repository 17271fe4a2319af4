#pragma once

#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// Takes the hero to another LocalPassage in the same location. The screen is black meanwhile.
class LocalPassage : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 100; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;
  // Null when there is no other passage.
  const LocalPassage* Other() const;

  engine::AuthoredEvent<> InteractedEvent;

  static void Describe(engine::Description<LocalPassage>& d);

 private:
  void Carry(Player& player);

  engine::Ref<engine::Sprite> icon;
  engine::Ref<LocalPassage> otherPassage;
  // Used instead of otherPassage when a LocationGenerator adds one of the two passages later:
  // content can't refer to it then. Both passages have the same text here.
  std::string pair;
  engine::Ref<engine::SceneObject> bottomPoint;
};

}  // namespace game
