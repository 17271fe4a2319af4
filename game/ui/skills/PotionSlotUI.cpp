/*
 * Shows the selected potion with its amount and cooldown, and tries to drink it as soon as the
 * button is pressed. The events of PotionUser refresh the icon, amount and cooldown, while Update
 * refreshes the barred object in each frame.
 */
#include "game/ui/skills/PotionSlotUI.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/items/potions/HealthPotion.h"
#include "game/items/potions/PotionUser.h"
#include "game/ui/controls/MoveControls.h"
#include "game/ui/skills/CooldownShower.h"

namespace game {

ENGINE_CLASS(PotionSlotUI);

void PotionSlotUI::Describe(engine::Description<PotionSlotUI>& d) {
  d.Needed("icon", &PotionSlotUI::icon)
      .Needed("amountText", &PotionSlotUI::amountText)
      .Needed("cooldownShower", &PotionSlotUI::cooldownShower)
      .Field("barred", &PotionSlotUI::barred)
      .Field("look", &PotionSlotUI::look)
      .Field("lacked", &PotionSlotUI::lacked);
}

void PotionSlotUI::Initialize(engine::SceneObject& player) {
  potionUser = player.Get<PotionUser>();
  if (potionUser) {
    potionUser->PotionChanged.Add(this, &PotionSlotUI::UpdateUI);
    potionUser->CooldownChanged.Add(this, &PotionSlotUI::UpdateCooldown);
    // The event reports only later changes, so the current cooldown has to be fetched once here.
    UpdateCooldown();
  }
  // Also needed without a PotionUser, because this call is what hides the button then.
  UpdateUI();
}

void PotionSlotUI::UpdateUI() {
  // Only the selection counts here. A selected potion with an amount of 0 keeps the button
  // visible, with a faded icon and a red number.
  const bool hasPotion = potionUser && potionUser->SelectedPotionAsset();
  Object().SetActive(hasPotion);
  if (!hasPotion) return;
  icon->SetSprite(potionUser->SelectedPotionAsset()->Icon());
  const int amount = potionUser->SelectedPotionAmount();
  amountText->SetText(std::to_string(amount));
  // Make it obvious that no potion is left, so that the player doesn't rely on one in a fight.
  constexpr engine::Color full{1, 1, 1}, empty{1, 1, 1, 0.3f}, red{1, 0.49f, 0.42f};
  icon->SetColor(amount > 0 ? full : empty);
  amountText->SetColor(amount > 0 ? full : red);
}

void PotionSlotUI::UpdateCooldown() {
  cooldownShower->SetState(potionUser->MaxCooldown(), potionUser->CurrentCooldown());
}

void PotionSlotUI::Update() {
  if (barred && potionUser) barred->SetActive(!potionUser->CanDrink());
}

void PotionSlotUI::OnPointerDown(const engine::PointerEvent&) {
  // Checked before drinking. If the last potion were drunk first and the amount fell from 1 to 0,
  // a successful press would be reported as a lack.
  if (potionUser && potionUser->SelectedPotionAmount() == 0) lacked();
  if (potionUser) potionUser->TryUseSelectedPotion();
  if (look) look->SetPressed(true);
}

void PotionSlotUI::OnPointerUp(const engine::PointerEvent&) {
  if (look) look->SetPressed(false);
}

}  // namespace game
