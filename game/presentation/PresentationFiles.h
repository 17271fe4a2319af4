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

// What is shown again and again, whoever shows it.
class PresentationFiles : public Registry<PresentationFiles> {
 public:
  engine::TemplateOf<FloatingText> FloatingSpriteTextTemplate;
  engine::TemplateOf<FloatingText> FloatingMeshTextTemplate;
  engine::TemplateOf<FloatingText> OwnWoundTextTemplate;  // what the player loses
  engine::TemplateOf<engine::ParticleSystem> HitParticlesTemplate;
  engine::TemplateOf<Trail> TrailTemplate;
  // Of a character that stands there, and of one that is hit.
  engine::Ref<engine::Material> DefaultMaterial;
  engine::Ref<engine::Material> HitMaterial;

  static void Describe(engine::Description<PresentationFiles>& d);
};

}  // namespace game
