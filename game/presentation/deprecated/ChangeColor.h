// An asset and a component that change the color of a text or an image when an event in the JSON
// calls them.
#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

// Gives texts and images the color that is set in the JSON. This is an asset, so several screens
// can share the color.
class ChangeColor : public engine::Asset {
 public:
  engine::Color color;

  void ChangeColorText(engine::Ref<engine::Label> text);
  void ChangeColorImage(engine::Ref<engine::Image> image);

  static void Describe(engine::Description<ChangeColor>& d);
};

// Does the same as ChangeColor. But this is a component, so the color belongs to a single screen.
class ColorChangerUI : public engine::Component {
 public:
  engine::Color color;

  void ChangeColorText(engine::Ref<engine::Label> text);
  void ChangeColorImage(engine::Ref<engine::Image> image);

  static void Describe(engine::Description<ColorChangerUI>& d);
};

}  // namespace game
