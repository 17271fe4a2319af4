#pragma once

#include "engine/content/Template.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

class AsyncAffectedArea;

// A storm over one area. It hits each enemy under it again and again, but not all enemies at the
// same moment.
class LightningStorm : public AttackSkill {
 public:
  LightningStorm();
  std::string GetDescription() const override;

  static void Describe(engine::Description<LightningStorm>& d);

 protected:
  RankProgression Ranks() override;
  EffectSpecs Effects() const override;
  void OnAction() override;

 private:
  CachedFloat duration = 5;
  float hitFrequency = 1;
  engine::TemplateOf<AsyncAffectedArea> areaTemplate;
};

}  // namespace game
