#pragma once

#include "engine/content/Template.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Component.h"

namespace game {

struct HitResult;

// Shows where a hit lands: sparks fly away from the attacker. Their color depends on the type of
// damage. Heavy hits cause more and larger sparks. Belongs on a character or below it.
class HitSparks : public engine::Component {
 public:
  static void Describe(engine::Description<HitSparks>& d);

 protected:
  void Awake() override;

 private:
  void OnDamageTaken(const HitResult& hit);

  engine::TemplateOf<engine::ParticleSystem> light;
  engine::TemplateOf<engine::ParticleSystem> heavy;
};

}  // namespace game
