#pragma once

#include "engine/content/Template.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Component.h"

namespace game {

struct HitResult;

// Shows where a blow lands: sparks of the damage's colour fly away from the attacker, more and
// larger ones from a heavy blow. It sits on a character or below.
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
