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

// Templates and materials for effects that many classes show.
class PresentationFiles : public Registry<PresentationFiles> {
 public:
  engine::TemplateOf<FloatingText> FloatingSpriteTextTemplate;
  engine::TemplateOf<FloatingText> FloatingMeshTextTemplate;
  engine::TemplateOf<FloatingText> OwnWoundTextTemplate;  // for damage that the hero takes
  engine::TemplateOf<engine::ParticleSystem> HitParticlesTemplate;
  engine::TemplateOf<Trail> TrailTemplate;
  // The usual material of a character, and the one that flashes when the character is hit.
  engine::Ref<engine::Material> DefaultMaterial;
  engine::Ref<engine::Material> HitMaterial;

  static void Describe(engine::Description<PresentationFiles>& d);
};

}  // namespace game
