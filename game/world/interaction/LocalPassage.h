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
  // The passage to which this one leads. Null if there is none.
  const LocalPassage* Other() const;

  engine::AuthoredEvent<> InteractedEvent;

  static void Describe(engine::Description<LocalPassage>& d);

 private:
  void Carry(Player& player);

  engine::Ref<engine::Sprite> icon;
  engine::Ref<LocalPassage> otherPassage;
  // Two passages with the same text in this field lead to each other. Use it if a LocationGenerator
  // adds one of them: otherPassage can't refer to an object of another piece.
  std::string pair;
  engine::Ref<engine::SceneObject> bottomPoint;
};

}  // namespace game
