#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
class Sprite;
struct Color;
}  // namespace engine

namespace game {

// Shows an icon and a number, for example what an item on a workbench yields when it is melted.
class PriceOverlay : public engine::Component {
 public:
  void Translate(engine::Ref<engine::Sprite> icon, int price);
  void SetTextColor(const engine::Color& color);

  static void Describe(engine::Description<PriceOverlay>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> priceLabel;
};

}  // namespace game
