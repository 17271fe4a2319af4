/*
 * Changes the opacity of sprites and tiles a little each frame. FadeOut and FadeOutMannual share
 * the FadeAway routine, which takes away a share of the remaining opacity and runs a callback at
 * the end. FadeIn approaches one of two levels in the same manner, but in Update and with no end.
 * The trigger components react to the player alone: LayerSpawner switches the fade components of a
 * layer, and HiddenFade moves a tilemap's opacity at a steady rate.
 */
#include "game/presentation/interface/fades/SpriteFades.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/tiles/Tilemap.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"

namespace game {
namespace {

// Taking away shares only creeps towards 0, so a fade ends here. From opacity 1 that takes about
// ln(1 / 0.05) = 3, divided by speed, in seconds.
constexpr float goneAlpha = 0.05f;

bool IsPlayer(const engine::Collider& collider) { return collider.Object().tag == "Player"; }

// How far something gets in this frame that covers this share of its way in a second.
float ShareOfWay(const engine::Component& owner, float speed) {
  // The cap makes a long frame land on the goal instead of beyond it. At speed 5 a frame of 0.02
  // seconds covers 0.1 of the way, and one of 0.3 seconds covers all of it instead of 1.5.
  return std::clamp(speed * owner.Time().Delta(), 0.0f, 1.0f);
}

engine::Routine FadeAway(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                         std::function<void()> onEnd) {
  // Whoever tints the sprite meanwhile doesn't disturb the fade.
  engine::Color color = renderer->color;
  // The sprite may be destroyed between two frames. The loop then ends as well, and onEnd still
  // runs.
  while (color.a > goneAlpha && renderer) {
    color.a -= color.a * ShareOfWay(*renderer, speed);
    renderer->color = color;
    co_yield engine::NextFrame{};
  }
  // The sprite isn't hidden here but keeps its last faint opacity. Removing it is up to the
  // callback.
  if (onEnd) onEnd();
}

}  // namespace

ENGINE_CLASS(FadeOut);
ENGINE_CLASS(FadeOutMannual);
ENGINE_CLASS(FadeIn);
ENGINE_CLASS(FadeOut1);
ENGINE_CLASS(LayerSpawner);
ENGINE_CLASS(HiddenFade);

void FadeOut::StartFade(engine::Ref<engine::SpriteRenderer> renderer, float speed,
                        std::function<void()> onFadeEnd) {
  StartRoutine(FadeAway(renderer, speed, std::move(onFadeEnd)));
}

void FadeOutMannual::Describe(engine::Description<FadeOutMannual>& d) {
  d.Field("spriteRenderer", &FadeOutMannual::spriteRenderer)
      .Field("speed", &FadeOutMannual::speed)
      .Field("onFadeEnd", &FadeOutMannual::onFadeEnd)
      .Method("StartFade", &FadeOutMannual::StartFade);
}

void FadeOutMannual::StartFade() {
  StartRoutine(FadeAway(spriteRenderer, speed, [this] { onFadeEnd(); }));
}

void FadeIn::Describe(engine::Description<FadeIn>& d) {
  d.Field("minimum", &FadeIn::minimum)
      .Field("maximum", &FadeIn::maximum)
      .Field("speed", &FadeIn::speed)
      .Field("faded", &FadeIn::faded)
      .Needed("sprite", &FadeIn::sprite);
}

void FadeIn::Update() {
  float alpha = sprite->color.a;
  // From 0.2 towards 1 with a share of 0.1 this gives 0.28.
  alpha += ((faded ? maximum : minimum) - alpha) * ShareOfWay(*this, speed);
  // Only the opacity carries over from the sprite. Its red, green and blue are replaced by those
  // of color in every update.
  sprite->color = color.WithAlpha(alpha);
}

void FadeOut1::Describe(engine::Description<FadeOut1>& d) {
  d.Base<FadeIn>().Field("color", &FadeOut1::color);
}

void LayerSpawner::Describe(engine::Description<LayerSpawner>& d) {
  d.Needed("layerToSpawn", &LayerSpawner::layerToSpawn);
}

void LayerSpawner::OnTriggerEnter(engine::Collider& other) {
  if (IsPlayer(other)) Hold(true);
}

void LayerSpawner::OnTriggerExit(engine::Collider& other) {
  if (IsPlayer(other)) Hold(false);
}

void LayerSpawner::Hold(bool held) {
  // What holds the opacity is that FadeIn is off. FadeOut does nothing by being enabled; it waits
  // for StartFade.
  layerToSpawn->Need<FadeOut>().SetEnabled(held);
  layerToSpawn->Need<FadeIn>().SetEnabled(!held);
}

void HiddenFade::Describe(engine::Description<HiddenFade>& d) {
  d.Needed("tilemap", &HiddenFade::tilemap);
}

void HiddenFade::Wake() { tilemap->color = {}; }

void HiddenFade::OnTriggerEnter(engine::Collider& other) {
  if (!IsPlayer(other)) return;
  // Only one fade may move the opacity. Otherwise a quick step out and in again would leave two
  // pulling in opposite directions.
  StopAllRoutines();
  StartRoutine(FadeTo(0));
}

void HiddenFade::OnTriggerExit(engine::Collider& other) {
  if (!IsPlayer(other)) return;
  StopAllRoutines();
  // Also told while the place is being left.
  if (Object().IsActive()) StartRoutine(FadeTo(1));
}

engine::Routine HiddenFade::FadeTo(float alpha) {
  // The sign lets one condition serve both directions. Rising from 0.4 to 1 leaves 0.6 times 1, so
  // it runs for 0.6 seconds. If the goal is already reached the product is 0 and the loop doesn't
  // start.
  float way = alpha > tilemap->color.a ? 1 : -1;
  while ((alpha - tilemap->color.a) * way > 0) {
    // The clamp makes the last step end exactly on 0 or 1, the two goals in use.
    tilemap->color.a = std::clamp(tilemap->color.a + way * Time().Delta(), 0.0f, 1.0f);
    co_yield engine::NextFrame{};
  }
}

}  // namespace game
