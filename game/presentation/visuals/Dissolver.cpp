/*
 * Swaps the materials of all renderers at and below an object for one shared material, whose
 * "_Alpha" is then moved from 0 to 1 or back by Update. `previous` keeps the replaced materials,
 * and also tells whether an effect is running.
 */
#include "game/presentation/visuals/Dissolver.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Dissolver);

void Dissolver::Begin(float time, float towards) {
  // Must come first. Otherwise, during a running effect, dissolveMaterial would be stored as the
  // renderers' own material.
  Restore();
  dissolveMaterial.shader = shader;
  dissolveMaterial.floats = {{"_Alpha", towards > 0 ? 0.0f : 1.0f},
                             {"_NoiseScale", noiseScale},
                             {"_OutlineSize", outlineSize}};
  dissolveMaterial.colors = {{"_Color", outlineColor}};
  seconds = time;
  direction = towards;
  for (auto* renderer : Object().GetAllInChildren<engine::Renderer>()) {
    previous.emplace_back(renderer, renderer->Material());
    renderer->SetMaterial(&dissolveMaterial);
  }
}

void Dissolver::Update() {
  if (previous.empty()) return;
  float& alpha = dissolveMaterial.floats["_Alpha"];
  // With 2 seconds and a delta of 0.1, alpha changes by 0.05. A time of 0 completes the effect in
  // one update.
  float step = seconds > 0 ? Time().Delta() / seconds : 1;
  alpha = std::clamp(alpha + step * direction, 0.0f, 1.0f);
  // The exact comparison works because clamp returns the limit itself.
  if (alpha == (direction > 0 ? 1.0f : 0.0f)) Restore();
}

void Dissolver::Restore() {
  for (const auto& [renderer, material] : std::exchange(previous, {})) {
    if (renderer) renderer->SetMaterial(material);
  }
}

void Dissolver::Describe(engine::Description<Dissolver>& d) {
  d.Field("shader", &Dissolver::shader)
      .Field("noiseScale", &Dissolver::noiseScale)
      .Field("outlineSize", &Dissolver::outlineSize)
      .Field("outlineColor", &Dissolver::outlineColor)
      .Method("Dissolve", &Dissolver::Dissolve)
      .Method("Appear", &Dissolver::Appear);
}

}  // namespace game
