/*
 * Tells the content system which templates and materials for visual effects can be set from
 * content.
 */
#include "game/presentation/PresentationFiles.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/SpriteAfterImage.h"

namespace game {

ENGINE_CLASS(PresentationFiles);

void PresentationFiles::Describe(engine::Description<PresentationFiles>& d) {
  // The strings are what content refers to, independent of the C++ names. A member can be renamed
  // freely, but a changed string loses the value that content sets under the old one.
  d.Field("FloatingSpriteTextTemplate", &PresentationFiles::FloatingSpriteTextTemplate)
      .Field("FloatingMeshTextTemplate", &PresentationFiles::FloatingMeshTextTemplate)
      .Field("OwnWoundTextTemplate", &PresentationFiles::OwnWoundTextTemplate)
      .Field("HitParticlesTemplate", &PresentationFiles::HitParticlesTemplate)
      .Field("TrailTemplate", &PresentationFiles::TrailTemplate)
      .Field("DefaultMaterial", &PresentationFiles::DefaultMaterial)
      .Field("HitMaterial", &PresentationFiles::HitMaterial);
}

}  // namespace game
