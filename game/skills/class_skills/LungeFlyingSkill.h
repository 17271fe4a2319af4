#pragma once

#include "game/skills/extensions/AttackSkill.h"

namespace game {

class TargetSeekerBase;

// A swoop at where the target is when it begins, or forward and up without one. Hits whatever the
// trigger on its object touches on the way.
class LungeFlyingSkill : public AttackSkill {
 public:
  LungeFlyingSkill();

  static void Describe(engine::Description<LungeFlyingSkill>& d);

 protected:
  float ActionDuration() const override;
  void OnInitialized() override;
  void OnBeforeCast() override;
  engine::Routine OnLongAction() override;
  void OnAfterAction() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Vector2 Direction() const;

  float baseLungeDuration = 0.2f;
  float lungeDistanceMin = 75;
  float lungeDistanceMax = 150;
  engine::Ref<TargetSeekerBase> targetSeeker;
  engine::Ref<engine::Collider> collider;
};

}  // namespace game
