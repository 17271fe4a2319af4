#pragma once

#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace engine {
class Material;
class ParticleSystem;
}  // namespace engine

namespace game {

class FloatingText;
class Trail;

// Object templates and materials for visual effects that many classes use.
class PresentationFiles : public Registry<PresentationFiles> {
 public:
  engine::TemplateOf<FloatingText> FloatingSpriteTextTemplate;
  engine::TemplateOf<FloatingText> FloatingMeshTextTemplate;
  engine::TemplateOf<FloatingText> OwnWoundTextTemplate;  // for damage that the hero takes
  engine::TemplateOf<engine::ParticleSystem> HitParticlesTemplate;
  engine::TemplateOf<Trail> TrailTemplate;
  // A character's sprites are drawn with DefaultMaterial, and for a moment after a hit with
  // HitMaterial, which makes them flash.
  engine::Ref<engine::Material> DefaultMaterial;
  engine::Ref<engine::Material> HitMaterial;

  static void Describe(engine::Description<PresentationFiles>& d);
};

}  // namespace game
