#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;

// Strikes everybody inside a shape again and again for a while: a whirl, a flame, a beam.
class SweepingSkill : public AttackSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<SweepingSkill>& d);

 protected:
  // What attack speed quickens. Where it is everything, the number of strikes stays the same.
  enum class Haste { Nothing, Strikes, Everything };

  SweepingSkill(float everySeconds, float seconds, Haste quickened)
      : hitEvery(everySeconds), duration(seconds), haste(quickened) {}

  float Duration() const {
    return haste == Haste::Everything ? ScaleCast(duration) : float(duration);
  }
  float HitEvery() const { return haste == Haste::Nothing ? hitEvery : ScaleCast(hitEvery); }

  // One strike.
  virtual void Sweep();
  // In each physics step.
  virtual void WhileSweeping() {}
  engine::Routine OnLongAction() override;

  float hitEvery;
  CachedFloat duration;
  bool strikesAtOnce = false;
  engine::Ref<OverlapTrigger> overlapTrigger;

 private:
  Haste haste;
};

}  // namespace game
