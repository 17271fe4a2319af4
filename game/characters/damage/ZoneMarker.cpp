/*
 * Shows a marker that fades in, stays, and fades out on request. Initialize and Despawn only set
 * the state; Update moves the alpha toward its goal and releases the marker once it has faded out.
 */
#include "game/characters/damage/ZoneMarker.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(ZoneMarker);

void ZoneMarker::Describe(engine::Description<ZoneMarker>& d) {
  d.Needed("spriteRenderer", &ZoneMarker::spriteRenderer);
}

void ZoneMarker::Initialize(engine::Vector2 size, engine::Vector2 position,
                            engine::SceneObject* parent, engine::Vector2 scale,
                            const engine::Color& color) {
  spriteRenderer->size = size;
  spriteRenderer->color = {color.r, color.g, color.b, 0};
  // Without a parent, the position and scale set next are world values. The parent follows only
  // after them.
  Object().SetParent(nullptr);
  Object().SetPosition(position);
  Object().SetLocalScale(scale);
  Object().SetParent(parent);
  state = State::Appear;
  Object().SetActive(true);
}

void ZoneMarker::Update() {
  constexpr float fadeTime = 0.2f;
  if (state == State::None) return;
  float& alpha = spriteRenderer->color.a;
  float goal = state == State::Appear ? 1 : 0;
  // The exact comparison works because clamp ends on precisely 0 or 1. A frame of 0.05 seconds
  // changes the alpha by 0.25.
  if (alpha == goal) {
    if (state == State::Disappear) Release();
    state = State::None;
    return;
  }
  float step = Time().Delta() / fadeTime;
  alpha = std::clamp(goal > alpha ? alpha + step : alpha - step, 0.0f, 1.0f);
}

void ZoneMarker::OnPoolEnd() { Object().SetActive(false); }

}  // namespace game
