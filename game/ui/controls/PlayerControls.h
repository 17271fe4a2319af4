#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class MoveInput;
class Player;
class PlayerSkillsUI;
class PotionSlotUI;
class SimpleSkillSlotUI;
class SkillBaseId;
class StunFlash;

// Connects the controls on the screen with the player's hero, and activates the movement controls
// that the settings choose.
class PlayerControls : public engine::Component {
 public:
  void Initialize(Player& newPlayer);

  static void Describe(engine::Description<PlayerControls>& d);

 private:
  void ChooseMovementInput(int index);

  engine::Ref<MoveInput> defaultInput;  // for MovementControl 0: a slider and a jump button
  engine::Ref<MoveInput> sliderInput;   // for MovementControl 1: a joystick, despite the name
  engine::Ref<StunFlash> stunFlash;
  engine::Ref<PlayerSkillsUI> playerSkillsUI;
  engine::Ref<PotionSlotUI> potionSlotUI;
  engine::Ref<SkillBaseId> shiftSkillId;
  engine::Ref<SimpleSkillSlotUI> shiftSlotUI;
  engine::Ref<Player> player;
};

}  // namespace game
