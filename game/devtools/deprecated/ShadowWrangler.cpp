/*
 * Rebuilds the ShadowCaster children from the outlines of the source colliders each time the
 * wrangler is enabled in a scene with an editor.
 */
#include "game/devtools/deprecated/ShadowWrangler.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/GroundCollider.h"
#include "engine/time/World.h"
#include "game/devtools/editor/Editor.h"

namespace game {

ENGINE_CLASS(ShadowCaster);
ENGINE_CLASS(ShadowWrangler);

void ShadowCaster::Describe(engine::Description<ShadowCaster>& d) {
  d.Field("shapePath", &ShadowCaster::shapePath).Field("selfShadows", &ShadowCaster::selfShadows);
}

void ShadowWrangler::Describe(engine::Description<ShadowWrangler>& d) {
  d.Field("sourceColliders", &ShadowWrangler::sourceColliders);
}

void ShadowWrangler::OnEnable() {
  constexpr const char* prefix = "_caster_";
  if (!World().scene.FindFirst<LocationEditor::Editor>()) return;
  for (engine::SceneObject* child : Object().Children()) {
    // Tests both the name and the component, so that other children of this object survive.
    if (child->name.starts_with(prefix) && child->Get<ShadowCaster>()) child->Destroy();
  }
  for (const auto& collider : sourceColliders) {
    int number = 0;
    for (const auto& outline : collider->Outlines()) {
      // The number starts at 0 for each collider, so the collider's name is added to tell them
      // apart: "_caster_0_Wall", "_caster_1_Wall".
      const std::string name = prefix + std::to_string(number++) + "_" + collider->Object().name;
      World().scene.Create(name, &Object()).Add<ShadowCaster>([&](ShadowCaster& caster) {
        caster.shapePath = outline;
        caster.selfShadows = true;
      });
    }
  }
}

}  // namespace game
