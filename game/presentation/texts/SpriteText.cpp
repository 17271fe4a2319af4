#include "game/presentation/texts/SpriteText.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/presentation/texts/SpriteFont.h"

namespace game {

ENGINE_CLASS(SpriteText);

void SpriteText::SetText(std::string_view text) {
  if (!spriteRenderers) {
    spriteRenderers.emplace([this] { return CreateSpriteRenderer(); }, SpriteRenderers);
    SetColor(color);
  }
  spriteRenderers->ResetIndex();
  for (const auto& symbol : Font->GetSymbols(text)) {
    Renderer renderer = spriteRenderers->GetNext();
    renderer->SetSprite(symbol);
    renderer->SetEnabled(true);
  }
  for (const Renderer& unused : spriteRenderers->GetElementsFromCurrentIndex()) {
    unused->SetEnabled(false);
  }
  Align();
}

void SpriteText::SetColor(const engine::Color& newColor) {
  color = newColor;
  if (!spriteRenderers) return;
  for (const Renderer& renderer : *spriteRenderers) renderer->color = color;
}

void SpriteText::SetRandomDamage() {
  engine::Random& random = engine::SharedRandom();
  SetText(std::to_string(random.Range(-100000, 100000)));
  SetColor({random.Value(), random.Value(), random.Value()});
}

SpriteText::Renderer SpriteText::CreateSpriteRenderer() {
  engine::SpriteRenderer& renderer = SpriteRendererTemplate.Create(&Object());
  renderer.color = color;
  return &renderer;
}

// Places the characters side by side, and centers the whole text. Dividing GapBetween by the scale
// keeps the gaps equally wide when the object is scaled. `total` leaves out half of the first
// character. This moves the text a little to the right, and the pivots of the sprites compensate
// for it.
void SpriteText::Align() {
  if (spriteRenderers->Count() == 0) return;
  float scale = Object().LocalScale().x;
  auto width = [scale](const Renderer& renderer) {
    return renderer->Sprite() ? renderer->WorldBounds().Width() / scale : 0;
  };
  int shown = spriteRenderers->CurrentIndex();
  float total = -0.5f * width((*spriteRenderers)[0]);
  for (int i = 0; i < shown; ++i) total += width((*spriteRenderers)[i]);

  float x = -0.5f * total;
  for (int i = 0; i < shown; ++i) {
    const Renderer& renderer = (*spriteRenderers)[i];
    renderer->Object().SetLocalPosition({x, 0});
    x += width(renderer) + GapBetween / scale;
  }
}

void SpriteText::Describe(engine::Description<SpriteText>& d) {
  d.Needed("Font", &SpriteText::Font)
      .Field("GapBetween", &SpriteText::GapBetween)
      .Needed("SpriteRendererTemplate", &SpriteText::SpriteRendererTemplate)
      .Field("SpriteRenderers", &SpriteText::SpriteRenderers)
      .Method("SetRandomDamage", &SpriteText::SetRandomDamage);
}

}  // namespace game
