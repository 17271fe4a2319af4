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

// Assets that all characters share. They are set in the content files (JSON).
class CharacterFiles : public Registry<CharacterFiles> {
 public:
  engine::Ref<LevelExpFormula> levelExpFormula;
  // Formulas by which values grow with the level. LevelStatFormula applies to the stats of
  // equipment and of all characters. The health of monsters is also multiplied by
  // EnemyHealthFormula, and their damage by EnemyDamageFormula.
  engine::Ref<Formula<int>> LevelStatFormula;
  engine::Ref<Formula<int>> EnemyHealthFormula;
  engine::Ref<Formula<int>> EnemyDamageFormula;
  // The friction of a character. Zero applies while the character moves, Sticky while it stands, so
  // that it doesn't slide down slopes.
  engine::Ref<engine::PhysicsMaterial> Zero;
  engine::Ref<engine::PhysicsMaterial> Sticky;
  engine::TemplateOf<NailedEffect> NailedEffectTemplate;

  // A random effect to show on a character that regains health or mana. Null if the content files
  // list none.
  engine::Ref<engine::Template> RandomHealthRegenEffect() const;
  engine::Ref<engine::Template> RandomManaRegenEffect() const;
  // A random passive skill for a monster that is to be stronger than others of its kind. Null if
  // the content files list none.
  engine::Ref<PassiveSkillAsset> RandomEnemyAura() const;

  static void Describe(engine::Description<CharacterFiles>& d);

 private:
  std::vector<engine::Ref<engine::Template>> HealthRegenEffects;
  std::vector<engine::Ref<engine::Template>> ManaRegenEffects;
  std::vector<engine::Ref<PassiveSkillAsset>> EnemyAuras;
};

}  // namespace game
