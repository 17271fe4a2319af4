#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;

// Hits all enemies inside a shape again and again for a while, such as a whirl, a flame or a beam.
class SweepingSkill : public AttackSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<SweepingSkill>& d);

 protected:
  // What a higher attack speed shortens: nothing, only the pauses between strikes, or both the
  // pauses and the whole duration. With Everything the number of strikes stays the same.
  enum class Haste { Nothing, Strikes, Everything };

  SweepingSkill(float everySeconds, float seconds, Haste quickened)
      : hitEvery(everySeconds), duration(seconds), haste(quickened) {}

  float Duration() const {
    return haste == Haste::Everything ? ScaleCast(duration) : float(duration);
  }
  float HitEvery() const { return haste == Haste::Nothing ? hitEvery : ScaleCast(hitEvery); }

  // Hits all enemies inside the shape once.
  virtual void Sweep();
  // Called in each physics step of the action.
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
