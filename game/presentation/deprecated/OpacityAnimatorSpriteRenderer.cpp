#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "game/presentation/widgets/animators/OpacityAnimators.h"

namespace game {
namespace {

// Changes the opacity of a sprite along a curve. Works in game time, so it stands still while the
// game is paused.
class OpacityAnimatorSpriteRenderer : public OpacityAnimator {
 public:
  static void Describe(engine::Description<OpacityAnimatorSpriteRenderer>& d);

 protected:
  float DeltaTime() const override;
  void SetOpacity(float opacity) override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
};

void OpacityAnimatorSpriteRenderer::Describe(
    engine::Description<OpacityAnimatorSpriteRenderer>& d) {
  d.Base<OpacityAnimator>().Needed("spriteRenderer",
                                   &OpacityAnimatorSpriteRenderer::spriteRenderer);
}

float OpacityAnimatorSpriteRenderer::DeltaTime() const { return Time().Delta(); }

void OpacityAnimatorSpriteRenderer::SetOpacity(float opacity) { spriteRenderer->color.a = opacity; }

ENGINE_CLASS(OpacityAnimatorSpriteRenderer);

}  // namespace
}  // namespace game
