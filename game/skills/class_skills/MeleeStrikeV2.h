#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;

// The plainest of strikes: one sweep of a shape, perhaps with a warning on the ground.
class MeleeStrikeV2 : public AttackSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<MeleeStrikeV2>& d);

 protected:
  void OnBeforeCast() override;
  void OnAction() override;

 private:
  bool blockFlip = false;
  engine::Ref<OverlapTrigger> overlapTrigger;
};

}  // namespace game
