// A checker put together from conditions that content lists.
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

// An enemy who can be reached is inside the shape, or none is.
class EnemyChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<EnemyChecker>& d);

 private:
  engine::Ref<OverlapTrigger> overlapTrigger;
  CheckType checkType = CheckType::Inside;
};

// The very target is inside the shape.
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

// Somebody of the owner's side inside the shape is hurt; the owner itself counts.
class AlliesHealthChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<AlliesHealthChecker>& d);

 private:
  engine::Ref<OverlapTrigger> overlapTrigger;
  float thresholdPer = 0;
};

// There is a target, wherever it is.
class TargetChecker : public EfficiencyCheckerElement {
 public:
  bool IsEfficient(Character& owner) override;
  static void Describe(engine::Description<TargetChecker>& d);

 private:
  engine::Ref<TargetSeekerBase> targetSeeker;
};

}  // namespace game
