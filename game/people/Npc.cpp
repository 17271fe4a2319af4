/*
 * Connects an NPC's actions with the button, the window and the mark that the player sees.
 * Initialize creates the interactable, collects the actions and refreshes everything once. Later,
 * each action reports changes through its ChangedEvent, which leads to UpdateVisuals and from
 * there to the NPC's own ChangedEvent. The list also holds actions that aren't running, so each
 * query filters it anew.
 */
#include "game/people/Npc.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/collections/Lists.h"
#include "game/people/InteractAction.h"
#include "game/people/NPCName.h"
#include "game/people/NpcMark.h"
#include "game/people/NpcWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/interaction/Interactables.h"

namespace game {

ENGINE_CLASS(Npc);

void Npc::Describe(engine::Description<Npc>& d) {
  d.Needed("npcName", &Npc::npcName)
      .Deferred("portrait", &Npc::portrait)
      .Field("greeting", &Npc::greeting)
      .NamesText()
      .Field("actionName", &Npc::actionName)
      .Field("icon", &Npc::icon)
      .Needed("mark", &Npc::mark)
      .Needed("markSprites", &Npc::markSprites)
      .Needed("collider", &Npc::collider)
      .Method("SetGreeting", &Npc::SetGreeting);
}

void Npc::Initialize(Location&) {
  interactActions.clear();
  // Create this before inserting actions: from then on, their events can call UpdateVisuals, which
  // uses it.
  interactable = &Interactable::Create(
      Object(), *collider,
      [this](Player&) {
        if (auto* window = UserInterface::GetWindow<NpcWindow>()) window->Open(*this);
      },
      [this] {
        return IInteractable::Data{Localize(actionName), {1, 1, 1}, icon};
      },
      10, this);
  auto actions = Object().GetAllInChildren<InteractAction>(true);
  for (auto* action : std::views::reverse(actions)) Insert(*action);
  mark->SetName(npcName->Localize());
  // An NPC that faces left is mirrored. Mirror the mark a second time, so that the name stays
  // readable.
  mark->Object().SetLocalScale(Object().LocalScale());
  UpdateVisuals();
}

void Npc::AddAction(InteractAction& action) {
  Insert(action);
  UpdateVisuals();
}

void Npc::Insert(InteractAction& action) {
  // Initialize comes before the subscription, so an event raised during it doesn't refresh an NPC
  // whose list still lacks the action.
  action.Initialize(*npcName);
  action.ChangedEvent.Add(this, &Npc::UpdateVisuals);
  // The place is chosen once, here. If the order or urgency changes later, the list isn't sorted
  // again.
  AddSorted(interactActions, engine::Ref(&action), [](const auto& one, const auto& other) {
    return std::pair(one->Order(), one->Urgency()) > std::pair(other->Order(), other->Urgency());
  });
}

void Npc::UpdateVisuals() {
  if (!Object().IsActive()) return;  // the player is leaving the location
  // Visible actions include those whose button is disabled, so the player can still open the
  // window and read why.
  interactable->Object().SetActive(!GetVisibleActions().empty());
  auto highest = ActionMark::None;
  for (const auto& action : interactActions) {
    // Running is enough: an action can set the mark even while the player can't use it.
    if (action->IsRunning()) highest = std::max(highest, action->ActionMark());
  }
  mark->SetMark(markSprites->GetSprite(highest), highest > ActionMark::GreyQuestionMark);
  ChangedEvent();
}

void Npc::OnVisible() { mark->SetSeen(true); }
void Npc::OnInvisible() { mark->SetSeen(false); }

std::vector<InteractAction*> Npc::GetVisibleActions() const {
  std::vector<InteractAction*> visible;
  for (const auto& action : interactActions) {
    if (action->IsVisible()) visible.push_back(action.Get());
  }
  // New actions come before old ones of the same order, whatever their urgency. Because the sort
  // is stable, urgency still decides the rest. With equal orders, an old action of urgency 5 comes
  // after a new one of urgency 1.
  std::ranges::stable_sort(visible, std::ranges::greater{}, [](const InteractAction* action) {
    return std::pair(action->Order(), action->IsNew());
  });
  return visible;
}

int Npc::GetAvailableActionsCount() const {
  return static_cast<int>(std::ranges::count_if(
      interactActions, [](const auto& action) { return action->CanBeUsed(); }));
}

// Goes by the list's own order, which ignores IsNew. In the example above this would be the old
// action, although the window shows the new one first.
InteractAction* Npc::GetFirstAvailableAction() const {
  auto* found = TryFind(interactActions, [](const auto& action) { return action->CanBeUsed(); });
  return found ? found->Get() : nullptr;
}

}  // namespace game
