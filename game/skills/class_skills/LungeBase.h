#pragma once

#include <functional>

#include "game/skills/extensions/AttackSkill.h"

namespace game {

// When a skill keeps its caster from turning.
ENGINE_ENUM(FlipBlock, int, OnlyAction, CastAndAction);

// Carries the caster forward, through everybody in the way: the trigger on its object hits whom it
// touches.
class LungeBase : public AttackSkill {
 public:
  LungeBase();

  static void Describe(engine::Description<LungeBase>& d);

 protected:
  EffectRows Effects() const override;
  float ActionDuration() const override { return LungeDuration(); }
  float LungeDuration() const;

  void OnInitialized() override;
  void OnBeforeCast() override;
  engine::Routine OnLongAction() override;
  void OnAfterAction() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  FlipBlock flipBlock = FlipBlock::OnlyAction;
  float baseLungeDuration = 0.2f;
  float lungeDistance = 100;
  bool obeyGravity = false;
  engine::Ref<engine::Collider> collider;
  std::vector<StatModifier> modifiers;  // while it lasts
  std::function<void()> giveRage;
};

// The warrior's: stuns or freezes, and leaves wounds.
class WarriorLunge : public LungeBase {
 public:
  static void Describe(engine::Description<WarriorLunge>& d);

 protected:
  RankLadder Ranks() override;
  EffectRows Effects() const override;

 private:
  bool useFreezing = false;
  engine::Vector2 knockBackPower{150, 100};
  CachedFloat stunDuration = 1;
};

}  // namespace game
