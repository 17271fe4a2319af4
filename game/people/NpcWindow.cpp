#include "game/people/NpcWindow.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/people/InteractAction.h"
#include "game/people/NPCName.h"
#include "game/people/Npc.h"
#include "game/people/NpcMark.h"
#include "game/presentation/widgets/buttons/MainButton.h"
#include "game/presentation/widgets/panels/UIVisuals.h"

namespace game {

ENGINE_CLASS(InteractActionTranslation);
ENGINE_CLASS(NpcWindow);

namespace {

// If more than half of the actions are unavailable for the same reason, returns the text of that
// reason. The NPC says this text once, in place of its greeting. For example, without a network all
// buttons of a quest board would show the same text.
std::string SharedReason(const std::vector<InteractAction*>& actions) {
  const std::size_t half = std::max<std::size_t>(actions.size() / 2, 1);
  std::map<std::string, std::size_t> times;
  for (const InteractAction* action : actions) {
    const std::string reason = action->GetMessageUnavailable();
    if (!reason.empty() && ++times[reason] > half) return reason;
  }
  return "";
}

}  // namespace

void InteractActionTranslation::Describe(engine::Description<InteractActionTranslation>& d) {
  d.Needed("image", &InteractActionTranslation::image)
      .Needed("text", &InteractActionTranslation::text)
      .Needed("button", &InteractActionTranslation::button)
      .Needed("tooltipText", &InteractActionTranslation::tooltipText)
      .Method("Click", &InteractActionTranslation::Click);
}

void InteractActionTranslation::SetTranslation(InteractAction& newAction) {
  action = &newAction;
  IInteractable::Data data = action->InteractableData();
  image->SetSprite(data.Icon);
  image->SetEnabled(bool(data.Icon));
  text->SetText(data.Name);
  // Set the text color while the button is enabled: a disabled button shows its text in another
  // color, and restores the previous color when it is enabled.
  button->SetInteractable(true);
  text->SetColor(data.NameColor);
  button->SetInteractable(action->Available(*Player::Current()));
}

void InteractActionTranslation::Clear() {
  action = {};
  image->SetSprite({});
  image->SetEnabled(false);
  text->SetText("");
  text->SetColor({1, 1, 1});
  button->SetInteractable(false);
  SetReason("");
}

void InteractActionTranslation::SetReason(const std::string& reason) {
  tooltipText->SetText(reason);
  tooltipText->Object().SetActive(!reason.empty());
}

void InteractActionTranslation::Click() {
  if (action) action->Interact(*Player::Current());
  // Interact may have destroyed the action.
  if (action && action->CloseWindowAfterInteraction()) window->Close();
}

void NpcWindow::Describe(engine::Description<NpcWindow>& d) {
  d.Base<Window>()
      .Needed("npcNameText", &NpcWindow::npcNameText)
      .Needed("greetingText", &NpcWindow::greetingText)
      .Needed("portrait", &NpcWindow::portrait)
      .Needed("content", &NpcWindow::content)
      .Needed("actionTemplate", &NpcWindow::actionTemplate);
}

InteractActionTranslation* NpcWindow::MakeRow() {
  InteractActionTranslation& made = actionTemplate.Create(content.Get());
  made.Object().name = "Action" + std::to_string(actionTranslations.Count() + 1);
  made.Initialize(*this);
  if (actionTranslations.Count() == 0) MakeMainButton(made.Object());
  return &made;
}

void NpcWindow::Open(Npc& person) {
  SetNpc(&person);
  UpdateTabs();
  Window::Open();
}

void NpcWindow::OnOpened() {
  InterfaceMethods().HideGameUI();
  NpcMark::HideAll();
}

void NpcWindow::OnClosed() {
  SetNpc(nullptr);
  for (const auto& each : actionTranslations) each->Clear();
  InterfaceMethods().RevealGameUI();
  NpcMark::RevealAll();
}

// Closes the window if its NPC was deactivated. Handing in a quest can do that, for example to
// replace the NPC by another one.
void NpcWindow::LateUpdate() {
  if (npc && !npc->Object().IsActive()) Close();
}

void NpcWindow::SetNpc(Npc* other) {
  if (npc == other) return;
  if (npc) {
    npc->ChangedEvent.Remove(this, &NpcWindow::OnNpcChanged);
    npc->Object().Destroyed.Remove(this, &NpcWindow::Close);
  }
  npc = other;
  if (!npc) return;
  npc->ChangedEvent.Add(this, &NpcWindow::OnNpcChanged);
  // The NPC is destroyed if the player leaves the location while the window is open.
  npc->Object().Destroyed.Add(this, &NpcWindow::Close);
  npcNameText->SetText(npc->Name().Localize());
  portrait->SetSprite(npc->Portrait());
  portrait->SetEnabled(bool(npc->Portrait()));
}

void NpcWindow::UpdateTabs() {
  const auto actions = npc->GetVisibleActions();
  // With many actions reduce the height of the buttons, so that the heading and the close button
  // stay on the screen.
  constexpr std::size_t many = 10;
  if (auto* grid = content->Get<engine::GridLayoutGroup>()) {
    grid->SetCellSize({grid->CellSize().x, actions.size() > many ? 36.0f : 46.0f});
  }
  const std::string shared = SharedReason(actions);
  actionTranslations.Show(actions, [&](InteractActionTranslation& row, InteractAction* action) {
    row.SetTranslation(*action);
    const std::string reason = action->GetMessageUnavailable();
    row.SetReason(reason == shared ? "" : reason);
  });
  const std::string& greeting = npc->Greeting();
  const std::string line = shared.empty() && !greeting.empty() ? Localize(greeting) : shared;
  greetingText->SetText(line);
  greetingText->Object().SetActive(!line.empty());
}

void NpcWindow::OnNpcChanged() {
  if (npc->GetVisibleActions().empty()) return Close();
  UpdateTabs();
}

}  // namespace game
