// An efficiency checker that consists of several conditions. The conditions are set in the JSON.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Authored.h"
#include "game/characters/ai/EfficiencyChecker.h"

namespace game {

class OverlapTrigger;
class TargetSeekerBase;

class EfficiencyCheckerElement : public engine::Authored {
 public:
  virtual void Initialize() {}
  virtual bool IsEfficient(Character& owner) = 0;
};

ENGINE_ENUM(EfficiencyCheckMode, int, All, Any);

class EfficiencyCheckerCompositive : public EfficiencyChecker {
 public:
  bool EfficientToUse() override;

  static void Describe(engine::Description<EfficiencyCheckerCompositive>& d);

 protected:
  void Awake() override;

 private:
  EfficiencyCheckMode checkMode = EfficiencyCheckMode::All;
  std::vector<std::unique_ptr<EfficiencyCheckerElement>> elements;
};

ENGINE_ENUM(CheckType, int, Inside, Outside);

// A condition that is true while an enemy inside the shape can be attacked. With
// CheckType::Outside, it is true while no such enemy is there.
class EnemyChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<EnemyChecker>& d);

 private:
  engine::Ref<OverlapTrigger> overlapTrigger;
  CheckType checkType = CheckType::Inside;
};

// A condition that is true while the owner's current target is inside the shape and can be
// attacked.
class EnemyTargerChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<EnemyTargerChecker>& d);

 private:
  engine::Ref<TargetSeekerBase> targetSeeker;
  engine::Ref<OverlapTrigger> overlapTrigger;
};

class SelfLowHealthChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<SelfLowHealthChecker>& d);

 private:
  float thresholdPer = 0;
};

// A condition that is true while a character inside the shape is low on health and has the owner's
// side. That can also be the owner itself.
class AlliesHealthChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<AlliesHealthChecker>& d);

 private:
  engine::Ref<OverlapTrigger> overlapTrigger;
  float thresholdPer = 0;
};

// A condition that is true while the owner has a target, no matter how far away.
class TargetChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<TargetChecker>& d);

 private:
  engine::Ref<TargetSeekerBase> targetSeeker;
};

}  // namespace game
