/*
 * Shows the selected potion with its amount and cooldown, and uses it on a press. Initialize finds
 * the potion user on the player and subscribes to its two events; from then on these events drive
 * the display, which reads its values afresh from the user each time.
 */
#include "game/interface/skills/PotionSlotUI.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Sprite.h"
#include "game/interface/controls/MoveControls.h"
#include "game/interface/skills/CooldownShower.h"

namespace game {

ENGINE_CLASS(PotionSlotUI);

void PotionSlotUI::Describe(engine::Description<PotionSlotUI>& d) {
  d.Needed("icon", &PotionSlotUI::icon)
      .Needed("amountText", &PotionSlotUI::amountText)
      .Needed("cooldownShower", &PotionSlotUI::cooldownShower)
      .Field("look", &PotionSlotUI::look);
}

// Casts the stored component back to the interface. Null when the player has no potion user.
IPotionUser* PotionSlotUI::User() const { return dynamic_cast<IPotionUser*>(potionUser.Get()); }

void PotionSlotUI::Initialize(engine::SceneObject& player) {
  // IPotionUser isn't a component itself, so the cast across to Component is what allows it to be
  // kept in a Ref.
  potionUser = dynamic_cast<engine::Component*>(player.Get<IPotionUser>());
  if (IPotionUser* user = User()) {
    user->PotionChanged.Add(this, &PotionSlotUI::UpdateUI);
    user->CooldownChanged.Add(this, &PotionSlotUI::UpdateCooldown);
    UpdateCooldown();
  }
  UpdateUI();
}

void PotionSlotUI::UpdateUI() {
  IPotionUser* user = User();
  engine::Ref<engine::Sprite> potion = user ? user->SelectedPotionIcon() : nullptr;
  // Without a user there is no icon either, so one test hides the slot in both cases. Past the
  // return, user can't be null.
  Object().SetActive(bool(potion));
  if (!potion) return;
  icon->SetSprite(potion);
  amountText->SetText(std::to_string(user->SelectedPotionAmount()));
}

void PotionSlotUI::UpdateCooldown() {
  // Needs a user: it is called from Initialize inside the check, and by the user's own event.
  cooldownShower->SetState(User()->MaxCooldown(), User()->CurrentCooldown());
}

void PotionSlotUI::OnPointerDown(const engine::PointerEvent&) {
  if (IPotionUser* user = User()) user->TryUseSelectedPotion();
  if (look) look->SetPressed(true);
}

void PotionSlotUI::OnPointerUp(const engine::PointerEvent&) {
  if (look) look->SetPressed(false);
}

}  // namespace game
