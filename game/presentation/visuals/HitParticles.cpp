#include "game/presentation/visuals/HitParticles.h"

#include "engine/object/SceneObject.h"
#include "game/foundation/Pools.h"
#include "game/presentation/PresentationFiles.h"

namespace game {

void SpawnParticles(engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor) {
  SpawnParticles(PresentationFiles::Instance()->HitParticlesTemplate, position, minColor, maxColor);
}

void SpawnParticles(const engine::TemplateOf<engine::ParticleSystem>& sparks,
                    engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor, float side) {
  if (!Pooler::Instance() || !sparks) return;
  auto& particles = Pooler::GetObject(sparks);
  particles.SetStartColors(minColor, maxColor);
  particles.Object().SetPosition(position);
  particles.Object().SetLocalScale({side, 1});
  // Play the particles only after moving them: when the pool activated the object, it was still at
  // the position of the last hit.
  for (auto* each : particles.Object().GetAllInChildren<engine::ParticleSystem>()) each->Play();
}

}  // namespace game
