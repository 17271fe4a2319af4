#pragma once

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

// Gives a button one look while it is selected, and another while it isn't. The icon and the text
// are optional.
class ButtonStates : public engine::Component {
 public:
  void Selected(bool selected);

  static void Describe(engine::Description<ButtonStates>& d);

 private:
  engine::Ref<engine::Image> buttonImage;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Sprite> selectedButtonSprite;
  engine::Ref<engine::Sprite> unselectedButtonSprite;
  engine::Ref<engine::Sprite> selectedIconSprite;
  engine::Ref<engine::Sprite> unselectedIconSprite;
  engine::Color selectedTextColor;
  engine::Color unselectedTextColor;
};

}  // namespace game
