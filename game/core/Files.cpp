#include "game/core/Files.h"

#include "engine/content/Describe.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/picture/Material.h"
#include "engine/picture/particles/ParticleSystem.h"
#include "game/characters/stats/Formulas.h"
#include "game/effects/EffectFiles.h"
#include "game/foundation/collections/Lists.h"
#include "game/interface/bars/CharacterBars.h"
#include "game/items/ItemFiles.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/NailedEffect.h"
#include "game/presentation/visuals/SpriteAfterImage.h"

namespace game {

ENGINE_CLASS(Files);

namespace {

engine::Ref<Files> instance;

engine::Ref<engine::Template> AnyOf(const std::vector<engine::Ref<engine::Template>>& effects) {
  return effects.empty() ? nullptr : GetRandomElement(effects);
}

}  // namespace

Files& Files::Instance() { return *instance; }
ItemFiles& Files::Items() { return *instance->itemFiles; }
void Files::Use() { instance = this; }

engine::Task<> Files::Initialize() {
  Use();
  co_return;
}

engine::Ref<engine::Template> Files::RandomHealthRegenEffect() const {
  return AnyOf(HealthRegenEffects);
}
engine::Ref<engine::Template> Files::RandomManaRegenEffect() const {
  return AnyOf(ManaRegenEffects);
}

void Files::Describe(engine::Description<Files>& description) {
  description.Field("itemFiles", &Files::itemFiles)
      .Field("levelExpFormula", &Files::levelExpFormula)
      .Field("effectFiles", &Files::effectFiles)
      .Field("HealthRegenEffects", &Files::HealthRegenEffects)
      .Field("ManaRegenEffects", &Files::ManaRegenEffects)
      .Field("Zero", &Files::Zero)
      .Field("Sticky", &Files::Sticky)
      .Field("FloatingSpriteTextTemplate", &Files::FloatingSpriteTextTemplate)
      .Field("FloatingMeshTextTemplate", &Files::FloatingMeshTextTemplate)
      .Field("HitParticlesTemplate", &Files::HitParticlesTemplate)
      .Field("TrailTemplate", &Files::TrailTemplate)
      .Field("NailedEffectTemplate", &Files::NailedEffectTemplate)
      .Field("UpperBarsTemplate", &Files::UpperBarsTemplate)
      .Field("UpperBarsBossTemplate", &Files::UpperBarsBossTemplate)
      .Field("UpperBarsFriendlyTemplate", &Files::UpperBarsFriendlyTemplate)
      .Field("DefaultMaterial", &Files::DefaultMaterial)
      .Field("HitMaterial", &Files::HitMaterial);
}

}  // namespace game
