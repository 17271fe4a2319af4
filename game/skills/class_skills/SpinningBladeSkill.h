#pragma once

#include "engine/content/Template.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

class ReturnableBlade;

// Throws a spinning blade that stuns, and from rank 4 on makes enemies bleed. If the caster is
// invisible, the skill is ready again at once, and the invisibility ends.
class SpinningBladeSkill : public AttackSkill {
 public:
  SpinningBladeSkill();
  std::string GetDescription() const override;

  static void Describe(engine::Description<SpinningBladeSkill>& d);

 protected:
  RankProgression Ranks() override;
  float DamageMultip() const override;
  void OnAction() override;
  void OnBeforeCooldown() override;

 private:
  EffectSpecs EffectsOf(ReturnableBlade& blade) const;
  bool IsIce() const;

  CachedFloat speed = 450;
  CachedFloat distance = 200;
  CachedFloat bleedingDamageMultip = 0;
  engine::TemplateOf<ReturnableBlade> bladeTemplate;
  engine::TemplateOf<ReturnableBlade> iceBladeTemplate;
};

}  // namespace game
