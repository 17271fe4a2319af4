#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/IChangeCallbackReceiver.h"
#include "game/foundation/Interaction.h"
#include "game/people/ActionMark.h"

namespace game {

class NPCName;

// Something that the player can ask of an NPC, such as a talk or a shop: a button in the NPC's
// window. The component belongs on the NPC's object or on one of its children. A subclass must
// raise ChangedEvent whenever the result of one of the virtual functions changes.
class InteractAction : public engine::Component, public IChangeCallbackReceiver {
 public:
  void Initialize(const game::NPCName& name);
  const game::NPCName& NpcName() const { return *npcName; }

  // The name, color and icon of the button.
  virtual IInteractable::Data InteractableData() const = 0;
  virtual game::ActionMark ActionMark() const { return ActionMark::None; }
  // Actions with a higher order come first in the window.
  virtual int Order() const { return 0; }
  // Sorts actions of the same order: those with a higher urgency come first.
  virtual int Urgency() const { return 0; }
  // Whether the button is hidden while the action isn't available. If this returns false, the
  // button stays visible but disabled, and shows GetMessageUnavailable().
  virtual bool HideUnavailable() const { return true; }
  virtual bool CloseWindowAfterInteraction() const { return false; }
  virtual bool Available(const Player&) const { return true; }
  virtual std::string GetMessageUnavailable() const { return ""; }
  virtual void Interact(Player& player) = 0;

  // Whether the action was enabled only after the player had entered the location.
  bool IsNew() const { return isNew; }
  bool IsVisible() const;
  bool CanBeUsed() const;

  static void Describe(engine::Description<InteractAction>&) {}

 protected:
  virtual void OnInitialize() {}
  void OnEnable() override;
  void OnDisable() override { ChangedEvent(); }

 private:
  engine::Ref<const game::NPCName> npcName;
  bool isNew = false;
};

}  // namespace game
