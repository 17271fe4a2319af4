#include "game/characters/CharacterFiles.h"

#include "engine/content/Describe.h"
#include "engine/physics/PhysicsMaterial.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/stats/Formulas.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(CharacterFiles);

namespace {

engine::Ref<engine::Template> AnyOf(const std::vector<engine::Ref<engine::Template>>& effects) {
  return effects.empty() ? nullptr : GetRandomElement(effects);
}

}  // namespace

engine::Ref<engine::Template> CharacterFiles::RandomHealthRegenEffect() const {
  return AnyOf(HealthRegenEffects);
}
engine::Ref<engine::Template> CharacterFiles::RandomManaRegenEffect() const {
  return AnyOf(ManaRegenEffects);
}

void CharacterFiles::Describe(engine::Description<CharacterFiles>& d) {
  d.Field("levelExpFormula", &CharacterFiles::levelExpFormula)
      .Field("LevelStatFormula", &CharacterFiles::LevelStatFormula)
      .Field("EnemyHealthFormula", &CharacterFiles::EnemyHealthFormula)
      .Field("EnemyDamageFormula", &CharacterFiles::EnemyDamageFormula)
      .Field("Zero", &CharacterFiles::Zero)
      .Field("Sticky", &CharacterFiles::Sticky)
      .Field("NailedEffectTemplate", &CharacterFiles::NailedEffectTemplate)
      .Field("HealthRegenEffects", &CharacterFiles::HealthRegenEffects)
      .Field("ManaRegenEffects", &CharacterFiles::ManaRegenEffects);
}

}  // namespace game
