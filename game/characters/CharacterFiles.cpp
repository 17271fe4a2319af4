/*
 * Connects the assets that characters share with their names in the content files, and picks
 * random ones from three lists. Describe binds the members to these names. The Random methods pass
 * their lists to one helper, so all of them treat an empty list alike.
 */
#include "game/characters/CharacterFiles.h"

#include "engine/content/Describe.h"
#include "engine/physics/PhysicsMaterial.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/stats/Formulas.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(CharacterFiles);

namespace {

template <class Asset>
engine::Ref<Asset> AnyOf(const std::vector<engine::Ref<Asset>>& assets) {
  // An empty list has no element to pick, so it gives null, which callers must expect. A list with
  // one entry gives that entry each time.
  return assets.empty() ? nullptr : GetRandomElement(assets);
}

}  // namespace

engine::Ref<engine::Template> CharacterFiles::RandomHealthRegenEffect() const {
  return AnyOf(HealthRegenEffects);
}
engine::Ref<engine::Template> CharacterFiles::RandomManaRegenEffect() const {
  return AnyOf(ManaRegenEffects);
}
engine::Ref<PassiveSkillAsset> CharacterFiles::RandomEnemyAura() const { return AnyOf(EnemyAuras); }

void CharacterFiles::Describe(engine::Description<CharacterFiles>& d) {
  // The quoted names are those that the content files use, so a member can be renamed freely as
  // long as its string stays the same.
  d.Field("levelExpFormula", &CharacterFiles::levelExpFormula)
      .Field("LevelStatFormula", &CharacterFiles::LevelStatFormula)
      .Field("EnemyHealthFormula", &CharacterFiles::EnemyHealthFormula)
      .Field("EnemyDamageFormula", &CharacterFiles::EnemyDamageFormula)
      .Field("Zero", &CharacterFiles::Zero)
      .Field("Sticky", &CharacterFiles::Sticky)
      .Field("NailedEffectTemplate", &CharacterFiles::NailedEffectTemplate)
      .Field("HealthRegenEffects", &CharacterFiles::HealthRegenEffects)
      .Field("ManaRegenEffects", &CharacterFiles::ManaRegenEffects)
      .Field("EnemyAuras", &CharacterFiles::EnemyAuras);
}

}  // namespace game
