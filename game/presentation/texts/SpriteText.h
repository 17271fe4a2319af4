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

// A text in the scene, made of sprites, around its object. Each character is a renderer below the
// object; they are made when first needed, and stay for the next text.
class SpriteText : public engine::Component {
 public:
  void SetText(std::string_view text);
  const engine::Color& Color() const { return color; }
  void SetColor(const engine::Color& newColor);
  // Any number in any colour, to try out a font.
  void SetRandomDamage();

  engine::Ref<SpriteFont> Font;
  // World units after each character; negative lets their outlines overlap.
  float GapBetween = 0;
  engine::TemplateOf<engine::SpriteRenderer> SpriteRendererTemplate;
  // Those that are there from the start.
  std::vector<engine::Ref<engine::SpriteRenderer>> SpriteRenderers;

  static void Describe(engine::Description<SpriteText>& d);

 private:
  using Renderer = engine::Ref<engine::SpriteRenderer>;

  Renderer CreateSpriteRenderer();
  void Align();

  std::optional<AutoIncreasedList<Renderer>> spriteRenderers;  // since the first text
  engine::Color color;
};

}  // namespace game
