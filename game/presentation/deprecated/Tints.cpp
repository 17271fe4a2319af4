/*
 * Changes how sprites look, through their color or their material. ChangeColor runs when it is
 * called, while SetDefaultMaterial acts once, in Awake, and needs PresentationFiles to be
 * available by then.
 */
#include "game/presentation/deprecated/Tints.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/PresentationFiles.h"

namespace game {

ENGINE_CLASS(ChangeChildrenColor);
ENGINE_CLASS(SetDefaultMaterial);

// Searches the children anew on each call, so sprites added since the last call are included. The
// whole color is replaced, with its alpha.
void ChangeChildrenColor::ChangeColor() {
  for (auto* renderer : Object().GetAllInChildren<engine::SpriteRenderer>()) {
    renderer->color = color;
  }
}

void ChangeChildrenColor::Describe(engine::Description<ChangeChildrenColor>& d) {
  d.Field("color", &ChangeChildrenColor::color)
      .Method("ChangeColor", &ChangeChildrenColor::ChangeColor);
}

void SetDefaultMaterial::Awake() {
  spriteRenderer->SetMaterial(PresentationFiles::Instance()->DefaultMaterial);
}

void SetDefaultMaterial::Describe(engine::Description<SetDefaultMaterial>& d) {
  d.Needed("spriteRenderer", &SetDefaultMaterial::spriteRenderer);
}

}  // namespace game
