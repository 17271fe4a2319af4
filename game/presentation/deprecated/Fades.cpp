/*
 * Fades sprites and interface elements, and lets a trigger interrupt such a fade. FadeIn moves the
 * alpha of its sprite towards a target in each Update, while FadeOutMannual and FadeUIUnscaled
 * adapt fades that they inherit. LayerSpawner acts on another object, which needs both a FadeOut
 * and a FadeIn, and enables one whenever it disables the other.
 */
#include "game/presentation/deprecated/Fades.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(FadeUIUnscaled);
ENGINE_CLASS(FadeOutMannual);
ENGINE_CLASS(FadeIn);
ENGINE_CLASS(FadeOut1);
ENGINE_CLASS(LayerSpawner);

void FadeUIUnscaled::Describe(engine::Description<FadeUIUnscaled>& d) { d.Base<FadeUI>(); }

float FadeUIUnscaled::Delta() const { return Time().RealDelta(); }

void FadeOutMannual::Describe(engine::Description<FadeOutMannual>& d) {
  d.Field("spriteRenderer", &FadeOutMannual::spriteRenderer)
      .Field("speed", &FadeOutMannual::speed)
      .Field("onFadeEnd", &FadeOutMannual::onFadeEnd)
      .Method("StartFade", &FadeOutMannual::StartFade);
}

void FadeOutMannual::StartFade() {
  // The qualified name is needed because the StartFade of this class hides the inherited one.
  FadeOut::StartFade(spriteRenderer, speed, [this] { onFadeEnd(); });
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
  // Covers a share of the remaining distance. At speed 5, a frame of 0.02 seconds covers a tenth,
  // so on the way to 1 the alpha goes from 0 to 0.1 and then to 0.19. The clamp keeps a long frame
  // from overshooting the target.
  alpha += ((faded ? maximum : minimum) - alpha) * std::clamp(speed * Time().Delta(), 0.0f, 1.0f);
  sprite->color = color.WithAlpha(alpha);
}

void FadeOut1::Describe(engine::Description<FadeOut1>& d) {
  d.Base<FadeIn>().Field("color", &FadeOut1::color);
}

void LayerSpawner::Describe(engine::Description<LayerSpawner>& d) {
  d.Needed("layerToSpawn", &LayerSpawner::layerToSpawn);
}

void LayerSpawner::OnTriggerEnter(engine::Collider& other) {
  if (other.Object().tag == "Player") Hold(true);
}

void LayerSpawner::OnTriggerExit(engine::Collider& other) {
  if (other.Object().tag == "Player") Hold(false);
}

void LayerSpawner::Hold(bool held) {
  layerToSpawn->GetRequired<FadeOut>().SetEnabled(held);
  layerToSpawn->GetRequired<FadeIn>().SetEnabled(!held);
}

}  // namespace game
