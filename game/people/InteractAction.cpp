#include "game/people/InteractAction.h"

#include "game/characters/actors/Player.h"
#include "game/people/NPCName.h"

namespace game {

void InteractAction::Initialize(const game::NPCName& name) {
  npcName = &name;
  OnInitialize();
}

// Actions that the NPC offers from the beginning are enabled before Initialize sets npcName. If
// npcName is set already, the action is new.
void InteractAction::OnEnable() {
  isNew = bool(npcName);
  ChangedEvent();
}

bool InteractAction::CanBeUsed() const { return IsRunning() && Available(*Player::Current()); }

bool InteractAction::IsVisible() const {
  return CanBeUsed() || (IsRunning() && !HideUnavailable());
}

}  // namespace game
