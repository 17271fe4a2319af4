/*
 * Fades a sprite by a share of its remaining opacity, and tiles by a constant amount per second.
 * FadeOut only starts the routine FadeAway, without stopping earlier ones, so several sprites can
 * fade side by side. HiddenFade instead stops its routine whenever the player enters or leaves,
 * and FadeTo continues from the current opacity.
 */
#include "game/presentation/widgets/fades/SpriteFades.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"

namespace game {
namespace {

constexpr float goneAlpha = 0.05f;

bool IsPlayer(const engine::Collider& collider) { return collider.Object().tag == "Player"; }

engine::Routine FadeAway(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                         std::function<void()> onEnd) {
  // Use a copy of the color: changes that other code makes to the sprite don't affect the fade.
  engine::Color color = renderer->color;
  // If the sprite is destroyed during the fade, the loop ends early, and onEnd is still called.
  // The renderer must exist at the start, because its color is read before this check.
  while (color.a > goneAlpha && renderer) {
    color.a -= color.a * std::clamp(speed * renderer->Time().Delta(), 0.0f, 1.0f);
    renderer->color = color;
    co_yield engine::NextFrame{};
  }
  if (onEnd) onEnd();
}

}  // namespace

ENGINE_CLASS(FadeOut);
ENGINE_CLASS(HiddenFade);

void FadeOut::StartFade(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                        std::function<void()> onFadeEnd) {
  StartRoutine(FadeAway(renderer, speed, std::move(onFadeEnd)));
}

void HiddenFade::Describe(engine::Description<HiddenFade>& d) {
  d.Needed("tilemap", &HiddenFade::tilemap);
}

void HiddenFade::Awake() { tilemap->color = {}; }

void HiddenFade::OnTriggerEnter(engine::Collider& other) {
  if (!IsPlayer(other)) return;
  StopAllRoutines();
  StartRoutine(FadeTo(0));
}

void HiddenFade::OnTriggerExit(engine::Collider& other) {
  if (!IsPlayer(other)) return;
  StopAllRoutines();
  // OnTriggerExit is also called while the location is being unloaded. No routine can start then.
  if (Object().IsActive()) StartRoutine(FadeTo(1));
}

engine::Routine HiddenFade::FadeTo(float alpha) {
  // The sign lets one loop serve both directions. From 0.4 to 1, `way` is 1 and the loop runs for
  // about 0.6 seconds. If the opacity already equals the target, the product is 0 and the loop
  // doesn't start.
  float way = alpha > tilemap->color.a ? 1 : -1;
  while ((alpha - tilemap->color.a) * way > 0) {
    tilemap->color.a = std::clamp(tilemap->color.a + way * Time().Delta(), 0.0f, 1.0f);
    co_yield engine::NextFrame{};
  }
}

}  // namespace game
