#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace game {

// Gives the sprite on its object other colours, through a palette that its material's shader reads:
// a colour is found by its red part, from 0 to 255. A clear entry keeps the sprite's own.
class ColorSwapper : public engine::Component {
 public:
  static constexpr int count = 256;

  // 0xRRGGBB, and parts from 0 to 255.
  static engine::Color ColorFromInt(int c, float alpha);
  static engine::Color ColorFromIntRGB(int r, int g, int b);

  // Nothing shows before the next call that says "shows at once". Other indexes are ignored.
  void SwapColor(int index, const engine::Color& color);
  void ClearColor(int index) { SwapColor(index, clear); }

  // These show at once.
  void SwapColors(std::span<const int> indexes, std::span<const engine::Color> colors);
  // Everything in one colour, until ResetAllSpritesColors.
  void SwapAllSpritesColorsTemporarily(const engine::Color& color);
  void ResetAllSpritesColors();
  void ClearAllSpritesColors();
  // Those that content names. Done once at the start, too.
  void SwapDemoColors();

  static void Describe(engine::Description<ColorSwapper>& d);

 protected:
  void Awake() override;

 private:
  using Palette = std::array<engine::Color, count>;
  static constexpr engine::Color clear{0, 0, 0, 0};

  void Show(const Palette& palette);

  std::vector<engine::Color> m_sourceColors;
  std::vector<engine::Color> m_newColors;
  Palette m_spriteColors;
  std::unique_ptr<engine::Texture> m_colorSwapTex;
};

}  // namespace game
