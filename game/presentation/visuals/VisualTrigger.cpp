#include "game/presentation/visuals/VisualTrigger.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(VisualTrigger);

void VisualTrigger::OnVisible() {
  // Hide the sprite that shows this trigger in an editor. Only make it transparent, because a
  // transparent sprite still raises OnVisible and OnInvisible.
  if (auto* marker = Object().Get<engine::SpriteRenderer>()) marker->color.a = 0;
  if (!startCalled) {
    startCalled = true;
    BecameVisibleStart();
  }
  BecameVisible();
}

void VisualTrigger::OnInvisible() {
  if (Object().ActiveSelf()) BecameInvisible();
}

}  // namespace game
