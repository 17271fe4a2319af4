/*
 * Casts skills from held buttons and keeps the displays of each button in step with its skill. A
 * press casts at once or leaves a request with the SkillCaster, and Update tries again in later
 * frames while the request or the hold lasts. SkillButton owns the finger count and the skill, and
 * the slot classes replace that skill through ChangeSkill, which ends a running hold first.
 * SkillSlotUI follows the ChangedEvent of its slot and moves its handlers from the old skill to
 * the new one.
 */
#include "game/ui/skills/SkillButtons.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/ui/controls/MoveControls.h"
#include "game/ui/skills/Aiming.h"
#include "game/ui/skills/CooldownShower.h"
#include "game/ui/skills/SkillViews.h"

namespace game {

ENGINE_CLASS(SimpleSkillSlotUI);
ENGINE_CLASS(SkillSlotUI);
ENGINE_CLASS(PlayerSkillsUI);

void SkillButton::Describe(engine::Description<SkillButton>& d) {
  d.Field("look", &SkillButton::look)
      .Field("lackedMana", &SkillButton::lackedMana)
      .Field("lackedRage", &SkillButton::lackedRage)
      .Field("barred", &SkillButton::barred);
}

void SkillButton::OnPointerDown(const engine::PointerEvent&) {
  ++fingers;
  lackShown = false;
  if (look) look->SetPressed(true);
  // The request outlives the touch, so Update can still cast after the finger has been lifted.
  if (skill && !Cast()) skill->Owner().SkillCaster().AskFor(*skill);
}

void SkillButton::OnPointerUp(const engine::PointerEvent&) {
  // Lifting one of two fingers leaves a count of 1 and the hold goes on. The last finger ends it
  // in LetGo, which also copes with a count that is already 0.
  if (fingers > 1) {
    --fingers;
  } else {
    LetGo();
  }
}

void SkillButton::Update() {
  if (!skill) return;
  if (barred) barred->SetActive(!skill->Owner().CanAttack());
  Skill* next = skill->Owner().SkillCaster().AskedFor();
  // A request goes before a hold. While another skill is asked for, this button waits even if it
  // is held. While its own skill is asked for, it casts even without a finger on it.
  bool wanted = next ? next == skill : fingers > 0;
  // With no finger on the button, no release will follow that could stop the skill, so it is
  // stopped right after the cast.
  if (wanted && Cast() && fingers == 0) skill->OnStop();
}

void SkillButton::OnFocus(bool focused) {
  if (!focused) LetGo();
}

bool SkillButton::Cast() {
  if (!skill) return false;
  // Turn now: the body turns only with the next physics step, and a quick tap would cast in the old
  // direction.
  Walk* walk = skill->Owner().Walk();
  if (walk) walk->TurnToInput();
  const bool casts = skill->Owner().SkillCaster().TryCast(*skill);
  // Only a held button begins a row, because LetGo ends it and does nothing when no finger was
  // down.
  if (walk && casts && skill->IsBasicAttack() && fingers > 0) walk->BeginRow(*skill);
  if (casts) lackShown = false;
  // Update repeats a failed cast in each frame of a hold, and without the flag the event would be
  // raised each time.
  if (!casts && !lackShown) ShowLack();
  return casts;
}

void SkillButton::ShowLack() {
  auto reason = SkillUnavailabilityReason::None;
  // Called for the reason that it writes, so the result isn't used. For a reason other than mana
  // or rage, lackShown stays false, and a lack that arises later in the same hold is still shown.
  skill->CanBeUsed(reason);
  const bool isMana = reason == SkillUnavailabilityReason::NoMana;
  lackShown = isMana || reason == SkillUnavailabilityReason::NoRage;
  if (lackShown) (isMana ? lackedMana : lackedRage)();
}

void SkillButton::LetGo() {
  if (look) look->SetPressed(false);
  // Takes the count down to 0 at once, even from 2. A second call for the same hold, such as from
  // OnDisable after a release, returns here, so the skill is stopped only once.
  if (std::exchange(fingers, 0) == 0 || !skill) return;
  if (Walk* walk = skill->Owner().Walk()) walk->EndRow(*skill);
  skill->OnStop();
}

void SkillButton::ChangeSkill(Skill* newSkill) {
  // Must come before the assignment, so that EndRow and OnStop reach the old skill and not the new
  // one.
  LetGo();
  skill = newSkill;
}

void SimpleSkillSlotUI::Describe(engine::Description<SimpleSkillSlotUI>& d) {
  d.Base<SkillButton>()
      .Field("skillTranslation", &SimpleSkillSlotUI::skillTranslation)
      .Field("cooldownShower", &SimpleSkillSlotUI::cooldownShower);
}

void SimpleSkillSlotUI::Initialize(Skill* newSkill) {
  ChangeSkill(newSkill);
  if (skillTranslation) skillTranslation->SetTranslation(newSkill);
  if (cooldownShower) {
    // SetSkill ignores a new skill while one is set, so the old one has to go first.
    cooldownShower->ResetSkill();
    if (newSkill) cooldownShower->SetSkill(newSkill);
  }
  Object().SetActive(newSkill != nullptr);
}

void SkillSlotUI::Describe(engine::Description<SkillSlotUI>& d) {
  d.Base<SkillButton>()
      .Field("skillTranslation", &SkillSlotUI::skillTranslation)
      .Needed("castShower", &SkillSlotUI::castShower)
      .Field("cooldownShower", &SkillSlotUI::cooldownShower)
      .Needed("chargesShower", &SkillSlotUI::chargesShower)
      .Needed("energyShower", &SkillSlotUI::energyShower)
      .Field("joystick", &SkillSlotUI::joystick)
      .Needed("manaCostText", &SkillSlotUI::manaCostText);
}

void SkillSlotUI::Initialize(SkillSlot& slot) {
  skillSlot = &slot;
  slot.ChangedEvent.Add(this, &SkillSlotUI::UpdateSkillSlot);
  if (joystick) joystick->Object().SetActive(false);
  UpdateSkillSlot();
}

void SkillSlotUI::UpdateSkillSlot() {
  // The button still holds the old skill at this point, although the slot may already contain
  // another one. This call removes the handlers from the old skill.
  EmptySlot();
  Skill* skill = skillSlot->Skill();
  // Hide the button of an empty slot, which would only cover a part of the world.
  Object().SetActive(skill != nullptr);
  if (!skill) return;
  ChangeSkill(skill);
  skill->ChargesChanged.Add(this, &SkillSlotUI::ShowCharges);
  skill->SetManaCostEvent.Add(this, &SkillSlotUI::SetManaCostText);
  SetManaCostText(skill->ManaCost());
  castShower->SetSkill(skill);
  cooldownShower->SetSkill(skill);
  ShowCharges(skill->CurrentCharges(), skill->MaxCharges());
  energyShower->SetSkill(skill);
  skillTranslation->SetTranslation(skill);
}

void SkillSlotUI::EmptySlot() {
  if (Skill* old = ShownSkill()) {
    old->ChargesChanged.Remove(this, &SkillSlotUI::ShowCharges);
    old->SetManaCostEvent.Remove(this, &SkillSlotUI::SetManaCostText);
  }
  ChangeSkill(nullptr);
  SetManaCostText(0);
  castShower->ResetSkill();
  cooldownShower->ResetSkill();
  energyShower->ResetSkill();
  chargesShower->ResetState();
  skillTranslation->Resset();
}

void SkillSlotUI::SetManaCostText(int cost) {
  manaCostText->Object().Parent()->SetActive(cost > 0);
  manaCostText->SetText(std::to_string(cost));
}

void SkillSlotUI::ShowCharges(int current, int maximum) {
  chargesShower->SetState(current, maximum);
}

void PlayerSkillsUI::Describe(engine::Description<PlayerSkillsUI>& d) {
  d.Field("skillSlotsUI", &PlayerSkillsUI::skillSlotsUI);
}

void PlayerSkillsUI::Initialize(Player& newPlayer) {
  player = &newPlayer;
  auto& slots = player->ActiveSkillsManager()->SkillSlots();
  // Stops at the shorter list. With 4 buttons and 3 slots, the fourth button isn't initialized.
  for (std::size_t i = 0; i < skillSlotsUI.size() && i < slots.size(); ++i) {
    skillSlotsUI[i]->Initialize(slots[i]);
  }
  player->Levels().LvlUpEvent.Add(this, &PlayerSkillsUI::AnnounceSkills);
}

// Called when the hero has reached a new level, right before the hero learns the skills of this
// level. So the new skills are those that aren't learned yet.
void PlayerSkillsUI::AnnounceSkills() {
  ActiveSkillsManager& skills = *player->ActiveSkillsManager();
  if (!std::ranges::all_of(skills.SkillSlots(), &SkillSlot::HasSkill)) return;
  for (const ClassSkill& each : skills.ClassSkills()) {
    // At level 5, an unlearned skill that requires level 5 is announced. One that requires 4 or 6
    // is skipped.
    if (each.requiredLvl != player->Lvl() || each.skill->Learned()) continue;
    GlobalEvents::SendLogMessage(
        {Format(Localize("NewSkill"), Localize(each.skill->SkillName())), each.skill->Icon()});
  }
}

}  // namespace game
