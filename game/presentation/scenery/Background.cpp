/*
 * Fixes a location's background to the camera, prepares its parallax layers and can tint it.
 * Initialize with a colour runs the plain version first and then passes the colour to the
 * ColorChanger, if one is wired.
 */
#include "game/presentation/scenery/Background.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/scenery/Parallax.h"
#include "game/presentation/scenery/PlaceBackdrop.h"

namespace game {

ENGINE_CLASS(Background);
ENGINE_CLASS(ColorChanger);

void Background::Initialize(engine::SceneObject& camera) {
  // The parent is set first, because the position and scale that follow are relative to it.
  Object().SetParent(&camera);
  Object().SetLocalPosition({0, 0});
  Object().z = 10;
  Object().SetLocalScale({1, 1});
  // Include inactive layers, because they may be activated later.
  for (IParallax* layer : Object().GetAllInChildren<IParallax>(true)) layer->Initialize(camera);
}

void Background::Initialize(engine::SceneObject& camera, const engine::Color& color) {
  Initialize(camera);
  if (colorChanger) colorChanger->ChangeColor(color);
}

void ColorChanger::ChangeColor(const engine::Color& color) {
  for (const auto& renderer : spriteRenderers) {
    // Entries may be empty, and these are skipped.
    if (renderer) renderer->color = color.WithAlpha(renderer->color.a);
  }
  // Unlike the sprites, the backdrop becomes fully opaque, whatever opacity it or the new colour
  // has.
  if (backdrop) backdrop->color = color.WithAlpha(1);
}

void Background::Describe(engine::Description<Background>& d) {
  d.Field("colorChanger", &Background::colorChanger);
}

void ColorChanger::Describe(engine::Description<ColorChanger>& d) {
  d.Field("spriteRenderers", &ColorChanger::spriteRenderers)
      .Field("backdrop", &ColorChanger::backdrop);
}

}  // namespace game
