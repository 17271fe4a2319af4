/*
 * Binds the on-screen controls to one hero. Initialize hands the hero to the skill, potion and
 * stun displays, and keeps listening to the movement setting, so that a change of it during play
 * swaps the active control and the hero's input together.
 */
#include "game/ui/controls/PlayerControls.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/looks/StunFlash.h"
#include "game/characters/movement/MoveInput.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GameSettings.h"
#include "game/skills/SkillBaseId.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/ui/skills/PotionSlotUI.h"
#include "game/ui/skills/SkillButtons.h"

namespace game {

ENGINE_CLASS(PlayerControls);

void PlayerControls::Describe(engine::Description<PlayerControls>& d) {
  d.Field("defaultInput", &PlayerControls::defaultInput)
      .Field("sliderInput", &PlayerControls::sliderInput)
      .Needed("stunFlash", &PlayerControls::stunFlash)
      .Needed("playerSkillsUI", &PlayerControls::playerSkillsUI)
      .Needed("potionSlotUI", &PlayerControls::potionSlotUI)
      .Field("shiftSkillId", &PlayerControls::shiftSkillId)
      .Needed("shiftSlotUI", &PlayerControls::shiftSlotUI);
}

void PlayerControls::Initialize(Player& newPlayer) {
  // Set before ChooseMovementInput runs, which otherwise would switch the controls but not connect
  // the hero.
  player = &newPlayer;
  auto& scheme = GameSettings::Controls().MovementControl;
  ChooseMovementInput(scheme);
  scheme.Changed.Add(this, &PlayerControls::ChooseMovementInput);
  playerSkillsUI->Initialize(newPlayer);
  potionSlotUI->Initialize(newPlayer.Object());

  Skill* shiftSkill = nullptr;
  // The first skill with the wanted id wins. If there is none, the slot is initialized with null.
  for (const auto& skill : newPlayer.ActiveSkillsManager()->OtherSkills()) {
    if (!shiftSkill && skill->SkillBaseId() == shiftSkillId) shiftSkill = skill.Get();
  }
  shiftSlotUI->Initialize(shiftSkill);
  stunFlash->Initialize(newPlayer);
}

// The objects are switched even if there is no hero who can walk yet. An index other than 0 and 1
// hides both controls and leaves the hero's input as it was.
void PlayerControls::ChooseMovementInput(int index) {
  defaultInput->Object().SetActive(index == 0);
  sliderInput->Object().SetActive(index == 1);
  if (!player || !player->Walk()) return;
  if (index == 0) player->Walk()->SetMoveInput(defaultInput.Get());
  if (index == 1) player->Walk()->SetMoveInput(sliderInput.Get());
}

}  // namespace game
