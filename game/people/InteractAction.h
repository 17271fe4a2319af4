#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/IChangeCallbackReceiver.h"
#include "game/foundation/Interaction.h"
#include "game/people/ActionMark.h"

namespace game {

class NPCName;

// Something that one can ask a person for: a button in that person's window. It lies on the
// person's object or below it, and raises ChangedEvent whenever one of its answers has changed.
class InteractAction : public engine::Component, public IChangeCallbackReceiver {
 public:
  void Initialize(const game::NPCName& name);
  const game::NPCName& NpcName() const { return *npcName; }

  // What the button shows.
  virtual IInteractable::Data InteractableData() const = 0;
  virtual game::ActionMark ActionMark() const { return ActionMark::None; }
  // The highest comes first.
  virtual int Order() const { return 0; }
  // Among those of the same order, likewise.
  virtual int Urgency() const { return 0; }
  // Whether it is left out while it isn't available. Otherwise it stands there, and says why.
  virtual bool HideUnavailable() const { return true; }
  virtual bool CloseWindowAfterInteraction() const { return false; }
  virtual bool Available(const Player&) const { return true; }
  virtual std::string GetMessageUnavailable() const { return ""; }
  virtual void Interact(Player& player) = 0;

  // Whether the person offers it only since the player came here.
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
