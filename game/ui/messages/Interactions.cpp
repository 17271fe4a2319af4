/*
 * Turns the list of things that the toucher reports into a fixed row of buttons. InteractorUI
 * sorts the list and hands one entry, or null, to each button; it does so again when the list or
 * the bag changes. A button listens to its own thing for changes and redraws itself. For the
 * hotkey, the buttons are compared by urgency at the moment of use, so their order on the screen
 * doesn't decide.
 */
#include "game/ui/messages/Interactions.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/Contracts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/pickups/IWorldDrop.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/world/interaction/Interactables.h"
#include "game/world/interaction/Toucher.h"

namespace game {

ENGINE_CLASS(InteractTranslation);
ENGINE_CLASS(InteractorUI);

namespace {

bool FindsRoom(const IWorldDrop& drop, Player& player) {
  return PlayerItems::Of(player).Inventory().CanBeAdded(drop.Item().get());
}

}  // namespace

void InteractTranslation::Describe(engine::Description<InteractTranslation>& d) {
  d.Needed("nameText", &InteractTranslation::nameText)
      .Needed("iconImage", &InteractTranslation::iconImage)
      .Method("Interact", &InteractTranslation::Interact);
}

void InteractTranslation::Initialize(Player& newPlayer) {
  player = &newPlayer;
  UpdateVisuals();
}

void InteractTranslation::SetTranslation(IInteractable* newInteractable) {
  // Checks shown as well, because a new object can lie at the address of a destroyed one. Then the
  // button must subscribe and redraw again.
  if (shown && interactable == newInteractable) return;
  auto* before = dynamic_cast<IChangeCallbackReceiver*>(shown.Get());
  // Must happen before shown is replaced. Otherwise the old thing would go on redrawing a button
  // that now belongs to another one.
  if (before) before->ChangedEvent.Remove(this, &InteractTranslation::UpdateVisuals);
  interactable = newInteractable;
  shown = dynamic_cast<engine::Component*>(interactable);
  auto* now = dynamic_cast<IChangeCallbackReceiver*>(shown.Get());
  if (now) now->ChangedEvent.Add(this, &InteractTranslation::UpdateVisuals);
  UpdateVisuals();
}

void InteractTranslation::UpdateVisuals() {
  Object().SetActive(bool(shown));
  if (!shown) return;
  IInteractable::Data data = interactable->InteractableData();
  nameText->SetText(data.Name);
  nameText->SetColor(data.NameColor);
  iconImage->SetSprite(data.Icon);
  iconImage->SetEnabled(bool(data.Icon));
}

void InteractTranslation::Interact() {
  if (!shown || !player) return;
  AudioManager::PlaySound("Button2");
  interactable->Interact(*player);
}

engine::SceneObject* InteractTranslation::WorldTarget() const {
  return shown && !interactable->IsPickup() ? &shown->Object() : nullptr;
}

// Items that fit into the bag give 2, things that are asked for give 1, and the rest, including an
// empty button, gives 0.
int InteractTranslation::Urgency() const {
  const auto* drop = dynamic_cast<const IWorldDrop*>(shown.Get());
  if (drop && player && FindsRoom(*drop, *player)) return 2;
  const auto* made = dynamic_cast<const Interactable*>(shown.Get());
  return made && made->IsAskedFor() ? 1 : 0;
}

void InteractorUI::Describe(engine::Description<InteractorUI>& d) {
  d.Field("translations", &InteractorUI::translations).Method("Use", &InteractorUI::Use);
}

void InteractorUI::Initialize(Player& newPlayer) {
  player = &newPlayer;
  toucher = player->Object().GetInChildren<Toucher>(true);
  for (auto& tile : translations) tile->Initialize(*player);
  // Runs even without a toucher: the list is then empty, which hides all buttons.
  UpdateUI();
  if (!toucher) return;
  toucher->InteractablesChanged.Add(this, &InteractorUI::UpdateUI);
  // A change in the bag can decide whether an item on the ground still fits, and so its place in
  // the row.
  PlayerItems::Of(*player).Inventory().ChangedEvent.Add(this, &InteractorUI::UpdateUI);
}

void InteractorUI::UpdateUI() {
  auto shown = toucher ? toucher->Interactables() : std::vector<IInteractable*>{};
  // Stable, so that within both groups the toucher's order remains.
  std::ranges::stable_partition(shown, [this](const IInteractable* each) {
    const auto* drop = dynamic_cast<const IWorldDrop*>(each);
    return !drop || FindsRoom(*drop, *player);
  });
  // Cuts off what has no button and fills up with null, which hides a button. With three buttons,
  // five things lose the last two, and one thing is followed by two nulls.
  shown.resize(translations.size());
  for (std::size_t i = 0; i < shown.size(); ++i) translations[i]->SetTranslation(shown[i]);
}

InteractTranslation& InteractorUI::ForKeys() const {
  // Among equals the first button wins, so when nothing is urgent the hotkey uses the first one.
  // There must be at least one button.
  return **std::ranges::max_element(translations, {},
                                    [](const auto& each) { return each->Urgency(); });
}

}  // namespace game
