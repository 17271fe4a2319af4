#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/text/TextLayout.h"

namespace engine {

// A text in the scene, sorted among the sprites. Its alignment decides on which side of the object
// the text stands. When the object faces left, the text isn't mirrored.
class WorldText : public Renderer {
 public:
  WorldText();

  const std::string& Text() const { return text; }
  void SetText(std::string_view newText) { text = newText; }

  TextFormat format;  // in world units; centred on the object by default
  Color color;
  float outline = 0;  // in world units
  Color outlineColor = Color::Hex(0x0c090f);

  // Up to date even right after a change of the text.
  Vector2 Size() const { return LaidOut().Size(); }
  Rect WorldBounds() const override;

  static void Describe(Description<WorldText>& description);

 protected:
  void Paint(DrawList& list) const override;

 private:
  const TextLayout& LaidOut() const;
  Transform2D ReadableTransform() const;

  std::string text;
  mutable TextLayout layout;
};

}  // namespace engine
