#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;

// The simplest strike: hits all enemies inside a shape once. Can show a marker first.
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
