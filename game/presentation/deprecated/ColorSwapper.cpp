/*
 * Recolors a sprite through a lookup texture, 256 pixels wide and one high, that its material gets
 * as _SwapTex. Changes go to m_spriteColors first, and Show then writes a whole palette to the
 * texture. A temporary color is written from a palette of its own, so m_spriteColors survives it
 * and can be shown again. Awake has to create the texture before anything can be shown.
 */
#include "game/presentation/deprecated/ColorSwapper.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(ColorSwapper);

namespace {

// Only red counts: a red of 0.5 gives 127.5, which is cut to 127. Source colors that differ just
// in green or blue share an index, and the later one in the list wins.
int IndexOf(const engine::Color& color) { return static_cast<int>(color.r * 255); }

}  // namespace

void ColorSwapper::Awake() {
  m_spriteColors.fill(clear);
  m_colorSwapTex = std::make_unique<engine::Texture>(count, 1, engine::Texture::Filter::Sharp);
  // The material is handed a plain pointer, while m_colorSwapTex keeps the ownership.
  RequireComponent<engine::SpriteRenderer>(*this).OwnMaterial().textures["_SwapTex"] =
      m_colorSwapTex.get();
  SwapDemoColors();
}

engine::Color ColorSwapper::ColorFromInt(int c, float alpha) {
  return engine::Color::Hex(static_cast<unsigned>(c), alpha);
}

engine::Color ColorSwapper::ColorFromIntRGB(int r, int g, int b) {
  return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255};
}

void ColorSwapper::SwapDemoColors() {
  // The shorter list sets the number of pairs, and surplus colors in the longer one are ignored.
  for (std::size_t i = 0; i < std::min(m_sourceColors.size(), m_newColors.size()); ++i) {
    SwapColor(IndexOf(m_sourceColors[i]), m_newColors[i]);
  }
  // Before Awake there is no texture to write to, so an early call changes only the palette, which
  // Awake then clears and fills again.
  if (m_colorSwapTex) ResetAllSpritesColors();
}

void ColorSwapper::SwapColor(int index, const engine::Color& color) {
  if (index >= 0 && index < count) m_spriteColors[static_cast<std::size_t>(index)] = color;
}

void ColorSwapper::SwapColors(std::span<const int> indexes, std::span<const engine::Color> colors) {
  for (std::size_t i = 0; i < std::min(indexes.size(), colors.size()); ++i) {
    SwapColor(indexes[i], colors[i]);
  }
  ResetAllSpritesColors();
}

void ColorSwapper::SwapAllSpritesColorsTemporarily(const engine::Color& color) {
  Palette palette;
  palette.fill(color);
  Show(palette);
}

void ColorSwapper::ResetAllSpritesColors() { Show(m_spriteColors); }

void ColorSwapper::ClearAllSpritesColors() {
  m_spriteColors.fill(clear);
  ResetAllSpritesColors();
}

void ColorSwapper::Show(const Palette& palette) {
  std::vector<std::uint8_t> pixels;
  for (const engine::Color& color : palette) {
    // The colors are multiplied by their alpha before they are stored. White with an alpha of 0.5
    // becomes 128 in all four bytes, and a clear entry becomes four zeros.
    for (float part : {color.r * color.a, color.g * color.a, color.b * color.a, color.a}) {
      pixels.push_back(static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
    }
  }
  m_colorSwapTex->Write(pixels);
}

void ColorSwapper::Describe(engine::Description<ColorSwapper>& d) {
  d.Field("m_sourceColors", &ColorSwapper::m_sourceColors)
      .Field("m_newColors", &ColorSwapper::m_newColors)
      .Method("SwapDemoColors", &ColorSwapper::SwapDemoColors)
      .Method("SwapAllSpritesColorsTemporarily", &ColorSwapper::SwapAllSpritesColorsTemporarily)
      .Method("ResetAllSpritesColors", &ColorSwapper::ResetAllSpritesColors)
      .Method("ClearAllSpritesColors", &ColorSwapper::ClearAllSpritesColors);
}

}  // namespace game
