/*
 * Computes what a character's sprites show from a base color, a base material and sorted lists of
 * layers. Each change to a list recalculates the result from the base and writes it to the
 * renderers, so nothing has to be undone when a layer goes. The hit flash and temporary colors are
 * ordinary layers in these lists; Update removes them when their time is over, and OnDisable
 * removes them at once. Initialize has to run before the rest, because it finds the renderer and
 * stores the base values.
 */
#include "game/presentation/visuals/Visuals.h"

#include <climits>

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/PresentationFiles.h"
#include "game/presentation/visuals/HitParticles.h"

namespace game {

ENGINE_CLASS(HitMaterialOverrider);
ENGINE_CLASS(Visuals);

namespace {

constexpr engine::Color hitColor{1, 1, 1, 1};
// No order can be higher than this, so no other layer sorts above the flash.
constexpr int hitOrder = INT_MAX;
constexpr float hitSeconds = 0.1f;
constexpr float secondsBetweenParticles = 0.1f;
constexpr float hitShakePower = 3;

constexpr auto byOrder = [](const auto& a, const auto& b) { return a.order < b.order; };

}  // namespace

engine::Ref<engine::Material> HitMaterialOverrider::Current() {
  return current ? current->material : PresentationFiles::Instance()->HitMaterial;
}

void HitMaterialOverrider::Describe(engine::Description<HitMaterialOverrider>& d) {
  d.Needed("material", &HitMaterialOverrider::material);
}

// Call this while no layer is shown. Otherwise the color of a layer, such as the white of a flash,
// would become the base color.
void Visuals::Initialize() {
  if (!spriteRenderer) spriteRenderer = Object().Get<engine::SpriteRenderer>();
  baseColor = spriteRenderer->color;
  baseMaterial = spriteRenderer->Material();
}

void Visuals::AddColor(const ColorData& color, int order) {
  AddSorted(colorsData, {color, order}, byOrder);
  CalculateCurrentColor();
}

// Both the color and the order must equal those that were added, or the layer stays.
void Visuals::RemoveColor(const ColorData& color, int order) {
  RemoveFirst(colorsData, Layer<ColorData>{color, order});
  CalculateCurrentColor();
}

void Visuals::SetColorTemporary(const ColorData& color, int order, float time) {
  if (time <= 0) return;
  AddColor(color, order);
  // Each call has its own layer and countdown. If the same color is set for 1 second and again 0.5
  // seconds later, it stays for 1.5 seconds in all.
  temporaryColors.push_back({{color, order}, time});
}

void Visuals::AddMaterial(engine::Ref<engine::Material> material, int order) {
  AddSorted(materials, {material, order}, byOrder);
  UpdateMaterial();
}

void Visuals::RemoveMaterial(engine::Ref<engine::Material> material, int order) {
  RemoveFirst(materials, Layer<engine::Ref<engine::Material>>{material, order});
  UpdateMaterial();
}

void Visuals::DebugMaterials() const {
  engine::LogInfo("Count " + std::to_string(materials.size()));
  for (const auto& [material, order] : materials) {
    engine::LogInfo(material ? material->Name() : "none");
  }
}

void Visuals::OverrideBaseColor(const engine::Color& color, bool overrideAlpha) {
  baseColor = color.WithAlpha(overrideAlpha ? color.a : baseColor.a);
  CalculateCurrentColor();
}

void Visuals::SetHitVisuals() {
  if (GameSettings::Other().WhiteFlashHitEffect) SetHit();
  TryShowHitParticles();
}

void Visuals::SetHit() {
  // Set before the check, so that another hit during a flash prolongs it instead of adding a
  // second pair of layers.
  hitDuration = hitSeconds;
  if (hitActive) return;
  hitActive = true;
  // Remembered because the active overrider can change during the flash, and ResetHit must remove
  // the same material that was added.
  hitMaterial = HitMaterialOverrider::Current();
  AddMaterial(hitMaterial, hitOrder);
  AddColor(hitColor, hitOrder);
}

void Visuals::ResetHit() {
  if (!hitActive) return;
  hitActive = false;
  RemoveMaterial(hitMaterial, hitOrder);
  RemoveColor(hitColor, hitOrder);
}

void Visuals::TryShowHitParticles() {
  if (particlesCooldown > 0) return;
  particlesCooldown = secondsBetweenParticles;
  engine::Vector2 position = spriteRenderer->WorldBounds().Center();
  SpawnParticles(position, {1, 0.25f, 0}, {1, 0, 0});
  GlobalEvents::CallShake(hitShakePower, position);
}

void Visuals::Update() {
  float delta = Time().Delta();
  if (hitActive) {
    // Checked before the subtraction. With a delta of 0.04, hitDuration goes from 0.1 to 0.06,
    // 0.02 and -0.02, and the fourth update ends the flash.
    if (hitDuration < 0) ResetHit();
    hitDuration -= delta;
  }
  if (particlesCooldown > 0) particlesCooldown -= delta;

  std::erase_if(temporaryColors, [&](Temporary& temporary) {
    temporary.secondsLeft -= delta;
    if (temporary.secondsLeft > 0) return false;
    // This changes colorsData, not the list that erase_if is going through.
    RemoveColor(temporary.layer.value, temporary.layer.order);
    return true;
  });
}

void Visuals::OnDisable() {
  ResetHit();
  // The list is emptied as well, so that a later Update can't remove an equal layer that other
  // code has added since.
  for (const auto& [layer, left] : std::exchange(temporaryColors, {})) {
    RemoveColor(layer.value, layer.order);
  }
}

void Visuals::CalculateCurrentColor() {
  engine::Color color = baseColor;
  // Goes from the lowest layer to the highest, so higher ones overwrite the channels they set. A
  // white base, an opaque red layer and Alpha(0.5) above it give {1, 0, 0, 0.5}.
  for (const auto& [layer, order] : colorsData) {
    color = {layer.R.value_or(color.r), layer.G.value_or(color.g), layer.B.value_or(color.b),
             layer.A.value_or(color.a)};
  }
  ForEachRenderer([&](engine::SpriteRenderer& renderer) { renderer.color = color; });
}

void Visuals::UpdateMaterial() {
  // Materials don't mix as colors do: the last one has the highest order and replaces the others.
  auto material = materials.empty() ? baseMaterial : materials.back().value;
  ForEachRenderer([&](engine::SpriteRenderer& renderer) { renderer.SetMaterial(material); });
}

// The additional sprites get the same color and material as the main one, even when no layer is
// left.
template <class Call>
void Visuals::ForEachRenderer(Call call) const {
  if (spriteRenderer) call(*spriteRenderer);
  for (const auto& renderer : additionalSpriteRenderers) {
    if (renderer) call(*renderer);
  }
}

void Visuals::Describe(engine::Description<Visuals>& d) {
  d.Field("spriteRenderer", &Visuals::spriteRenderer)
      .Field("additionalSpriteRenderers", &Visuals::additionalSpriteRenderers)
      .Method("SetHit", &Visuals::SetHit);
}

}  // namespace game
