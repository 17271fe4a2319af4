#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class SpriteFont;

// Shows a text made of sprites, centered on its object. Each character has a renderer on a child
// object. Renderers are created when first needed and reused for later texts.
class SpriteText : public engine::Component {
 public:
  void SetText(std::string_view text);
  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& newColor);
  // Shows a random number in a random color, to test a font.
  void SetRandomDamage();

  engine::Ref<SpriteFont> Font;
  // The distance between characters in world units. Negative values make their outlines overlap.
  float GapBetween = 0;
  engine::TemplateOf<engine::SpriteRenderer> SpriteRendererTemplate;
  // Renderers that are already defined in the JSON. They are used before new ones are created.
  std::vector<engine::Ref<engine::SpriteRenderer>> SpriteRenderers;

  static void Describe(engine::Description<SpriteText>& d);

 private:
  using Renderer = engine::Ref<engine::SpriteRenderer>;

  Renderer CreateSpriteRenderer();
  void Align();

  std::optional<AutoIncreasedList<Renderer>> spriteRenderers;  // created for the first text
  engine::Color color;
};

}  // namespace game
