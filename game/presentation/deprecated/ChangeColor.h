// Give a text or an image a colour when content says so.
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

// One colour for many screens.
class ChangeColor : public engine::Asset {
 public:
  engine::Color color;

  void ChangeColorText(engine::Ref<engine::Label> text);
  void ChangeColorImage(engine::Ref<engine::Image> image);

  static void Describe(engine::Description<ChangeColor>& d);
};

// A colour of one screen.
class ColorChangerUI : public engine::Component {
 public:
  engine::Color color;

  void ChangeColorText(engine::Ref<engine::Label> text);
  void ChangeColorImage(engine::Ref<engine::Image> image);

  static void Describe(engine::Description<ColorChangerUI>& d);
};

}  // namespace game
