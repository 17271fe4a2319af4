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

// Puts the player's character under the controls on the screen, with the way of moving that the
// settings choose.
class PlayerControls : public engine::Component {
 public:
  void Initialize(Player& newPlayer);

  static void Describe(engine::Description<PlayerControls>& d);

 private:
  void ChooseMovementInput(int index);

  engine::Ref<MoveInput> defaultInput;  // 0: slider and jump button
  engine::Ref<MoveInput> sliderInput;   // 1: the stick
  engine::Ref<StunFlash> stunFlash;
  engine::Ref<PlayerSkillsUI> playerSkillsUI;
  engine::Ref<PotionSlotUI> potionSlotUI;
  engine::Ref<SkillBaseId> shiftSkillId;
  engine::Ref<SimpleSkillSlotUI> shiftSlotUI;
  engine::Ref<Player> player;
};

}  // namespace game
