#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace engine {
class PhysicsMaterial;
}

namespace game {

template <class Input>
class Formula;
class LevelExpFormula;
class NailedEffect;
class PassiveSkillAsset;

// What all fighters have in common.
class CharacterFiles : public Registry<CharacterFiles> {
 public:
  engine::Ref<LevelExpFormula> levelExpFormula;
  // How numbers grow with the level: those of gear and statistics, and those of monsters.
  engine::Ref<Formula<int>> LevelStatFormula;
  engine::Ref<Formula<int>> EnemyHealthFormula;
  engine::Ref<Formula<int>> EnemyDamageFormula;
  // Of a character on the move, and of one that stands: also on a slope.
  engine::Ref<engine::PhysicsMaterial> Zero;
  engine::Ref<engine::PhysicsMaterial> Sticky;
  engine::TemplateOf<NailedEffect> NailedEffectTemplate;

  // Shown on who regenerates health or mana: one of them, drawn anew each time. None when there
  // are none.
  engine::Ref<engine::Template> RandomHealthRegenEffect() const;
  engine::Ref<engine::Template> RandomManaRegenEffect() const;
  // What a monster may have that others of its kind don't: one of them. Null when there are none.
  engine::Ref<PassiveSkillAsset> RandomEnemyAura() const;

  static void Describe(engine::Description<CharacterFiles>& d);

 private:
  std::vector<engine::Ref<engine::Template>> HealthRegenEffects;
  std::vector<engine::Ref<engine::Template>> ManaRegenEffects;
  std::vector<engine::Ref<PassiveSkillAsset>> EnemyAuras;
};

}  // namespace game
