#include "game/presentation/visuals/HitParticles.h"

#include "engine/object/SceneObject.h"
#include "engine/picture/particles/ParticleSystem.h"
#include "game/foundation/Pools.h"
#include "game/presentation/PresentationFiles.h"

namespace game {

void SpawnParticles(engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor) {
  const auto& sparks = PresentationFiles::Instance()->HitParticlesTemplate;
  if (!Pooler::Instance() || !sparks) return;
  auto& particles = Pooler::GetObject(sparks);
  particles.SetStartColors(minColor, maxColor);
  particles.Object().SetPosition(position);
  // Only now: what the pool switches on still is where the last hit was.
  for (auto* each : particles.Object().GetAllInChildren<engine::ParticleSystem>()) each->Play();
}

}  // namespace game
