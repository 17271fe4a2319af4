#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"

namespace game {

// Replaces the colors of the sprite on its object by those of a palette. The material's shader uses
// the red channel of each pixel (0 to 255) as the index into the palette. Where the palette is
// transparent, the sprite keeps its own color.
class ColorSwapper : public engine::Component {
 public:
  static constexpr int count = 256;

  // ColorFromInt takes 0xRRGGBB; ColorFromIntRGB takes channels from 0 to 255.
  static engine::Color ColorFromInt(int c, float alpha);
  static engine::Color ColorFromIntRGB(int r, int g, int b);

  // SwapColor and ClearColor change only the palette in memory. Call ResetAllSpritesColors to show
  // the changes. Invalid indexes are ignored.
  void SwapColor(int index, const engine::Color& color);
  void ClearColor(int index) { SwapColor(index, clear); }

  // Changes several colors of the palette, and shows them at once.
  void SwapColors(std::span<const int> indexes, std::span<const engine::Color> colors);
  // Gives the whole sprite one color, until ResetAllSpritesColors is called.
  void SwapAllSpritesColorsTemporarily(const engine::Color& color);
  void ResetAllSpritesColors();
  void ClearAllSpritesColors();
  // Replaces the colors m_sourceColors by m_newColors. Both lists are set in the JSON. Awake also
  // calls this.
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
